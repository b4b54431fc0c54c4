/** A crash report as its folder lists it; the date keeps its fraction of a millisecond. */
export interface CrashReport {
  name: string
  date: number
}

/** Where the crash reports of the program lie. */
export interface CrashReportFolder {
  /** Nothing where the folder can't be read. */
  files(): readonly CrashReport[] | undefined
  /** The text of a report, where it has one. */
  read(name: string): string | undefined
}

const extensions = ['ips', 'crash']

export const CrashReportFinder = {
  /** Tells "Tallyfin-2026….crash" from the reports of other programs, such as "Tallyfin Helper-2026….crash". */
  isOwnReport(name: string, executable: string): boolean {
    const extension = /^.+\.([^.]+)$/s.exec(name)?.[1]?.toLowerCase() ?? ''
    const opening = `${executable}-`
    const isNamedSo = name.startsWith(opening) && /^[0-9]/.test(name.slice(opening.length))
    return executable !== '' && extensions.includes(extension) && isNamedSo
  },

  /** The program's own newest report after the one last seen. */
  newest(folder: CrashReportFolder, executable: string, lastSeen: number): CrashReport | undefined {
    return (folder.files() ?? [])
      .filter(({ name, date }) => date > lastSeen && CrashReportFinder.isOwnReport(name, executable))
      .reduce<CrashReport | undefined>((newest, report) => {
        return newest && newest.date > report.date ? newest : report
      }, undefined)
  },
}
