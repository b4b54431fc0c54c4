/** The most followed first. The ids are those of the curated competitions. */
export const footballCompetitionIds: readonly string[] = [
  'fb:lg:39',
  'fb:lg:2',
  'fb:lg:140',
  'fb:lg:78',
  'fb:lg:135',
  'fb:lg:61',
  'fb:lg:3',
  'fb:lg:1',
  'fb:lg:4',
  'fb:lg:253',
]

/** The country in which the clubs under a league header play. */
export const groupCountries: Readonly<Record<string, string>> = {
  'Premier League': 'England',
  'La Liga': 'Spain',
  Bundesliga: 'Germany',
  'Serie A': 'Italy',
  'Ligue 1': 'France',
}

/** One team of each organisation: its crest is the organisation's. */
export const esportsOrgLogoIds: Readonly<Record<string, string>> = {
  'Natus Vincere': 'es:tm:3216',
  'FaZe Clan': 'es:tm:128606',
  'Team Vitality': 'es:tm:115',
  T1: 'es:tm:126061',
  OG: 'es:tm:1654',
  'G2 Esports': 'es:tm:88',
  'Team Spirit': 'es:tm:130323',
  'Team Liquid': 'es:tm:390',
  Cloud9: 'es:tm:3223',
  Sentinels: 'es:tm:137683',
  '100 Thieves': 'es:tm:126452',
  Fnatic: 'es:tm:3217',
  'Gen.G': 'es:tm:126614',
  'JD Gaming': 'es:tm:318',
  'Bilibili Gaming': 'es:tm:1566',
  'Tundra Esports': 'es:tm:130439',
  'Gaimin Gladiators': 'es:tm:130566',
  Heroic: 'es:tm:3246',
  MOUZ: 'es:tm:3240',
  Astralis: 'es:tm:3209',
  'Virtus.pro': 'es:tm:3288',
  FURIA: 'es:tm:124530',
  LOUD: 'es:tm:130338',
  'Paper Rex': 'es:tm:126885',
  'Karmine Corp': 'es:tm:134078',
  NRG: 'es:tm:3256',
  'EDward Gaming': 'es:tm:405',
  'Evil Geniuses': 'es:tm:126233',
}
