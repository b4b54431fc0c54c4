// The alert sounds and the alarm's bell, made of sines and envelopes.

/** Each sound's file name and content. */
export function soundFiles() {
  return sounds.map(([name, seconds, voice]) => [`${name}.wav`, wav(levelled(render(seconds, voice)))])
}

const sampleRate = 48_000
/** Mean square of the loudest fifth of a second, as the ear weighs it: the same for every sound. */
const loudness = 0.015
const { PI, abs, exp, log, max, min, round, sin } = Math

// A voice is the pressure at a time, in seconds from its start.

/** Partials [ratio to the pitch, gain, seconds to fade by two thirds] struck at once. */
const struck =
  (pitch, partials, attack = 0.002) =>
  (t) => {
    let sum = 0
    for (const partial of partials) {
      const fade = partial[2]
      if (t < 8 * fade) sum += partial[1] * exp(-t / fade) * sin(2 * PI * pitch * partial[0] * t)
    }
    return min(1, t / attack) * sum
  }

/** A voice held for some seconds, with soft edges. */
const held = (seconds, edge, voice) => (t) => max(0, min(1, t / edge, (seconds - t) / edge)) * voice(t)

/** A tone that slides to another pitch and stays there. */
const slide = (from, to, seconds, overtones) => (t) => {
  const bend = log(to / from) / seconds
  const sliding = (from * (exp(bend * min(t, seconds)) - 1)) / bend
  const phase = 2 * PI * (sliding + to * max(0, t - seconds))
  return overtones.reduce((sum, gain, index) => sum + gain * sin((index + 1) * phase), 0)
}

const at = (start, voice) => (t) => (t < start ? 0 : voice(t - start))
const together =
  (...voices) =>
  (t) =>
    voices.reduce((sum, voice) => sum + voice(t), 0)
/** The same noise in every build. */
const noise = (t) => {
  const scattered = sin(round(t * sampleRate) * 12.9898) * 43_758.5453
  return 2 * (scattered - Math.floor(scattered)) - 1
}

const bell = (pitch, ring) =>
  struck(pitch, [
    [0.5, 0.25, ring],
    [1, 1, ring * 0.8],
    [1.19, 0.4, ring * 0.6],
    [2, 0.5, ring * 0.45],
    [2.74, 0.3, ring * 0.25],
    [4.07, 0.15, ring * 0.12],
  ])
const glass = (pitch) =>
  struck(pitch, [
    [1, 1, 0.35],
    [2.76, 0.25, 0.12],
    [5.4, 0.08, 0.04],
  ])
const marimba = (pitch) =>
  struck(pitch, [
    [1, 1, 0.16],
    [3.93, 0.3, 0.04],
    [9.2, 0.08, 0.015],
  ])
const reed = (pitch, seconds) =>
  held(seconds, 0.012, (t) => exp(-t / 0.3) * slide(pitch, pitch * 1.0001, 1, [1, 0, 0.35, 0, 0.12])(t))
const string = (pitch) =>
  struck(
    pitch,
    Array.from({ length: 14 }, (_, index) => {
      const n = index + 1
      return [n * (1 + 0.0002 * n * n), abs(sin((n * PI) / 5)) / n, 0.5 / n ** 0.7]
    }),
  )
const tom = (pitch) => (t) =>
  exp(-t / 0.12) * slide(pitch * 1.8, pitch, 0.07, [1, 0.6, 0.45, 0.2])(t) + 0.3 * exp(-t / 0.008) * noise(t)
const block = (pitch) =>
  struck(
    pitch,
    [
      [1, 1, 0.012],
      [1.62, 0.6, 0.008],
      [2.6, 0.25, 0.004],
    ],
    0.0005,
  )
const brass = (pitch) =>
  slide(
    pitch * 0.985,
    pitch,
    0.05,
    Array.from({ length: 12 }, (_, index) => exp(-index / 3.5) / (index + 1) ** 0.4),
  )
const trill = (t) => 0.62 + 0.38 * sin(2 * PI * 38 * t)

/** Name, seconds and voice. */
const sounds = [
  ['bell', 1.3, bell(880, 0.5)],
  ['chime', 1.3, together(glass(2093), at(0.07, glass(1760)), at(0.14, glass(2637)), at(0.24, glass(2349)))],
  [
    'whistle',
    0.5,
    held(
      0.48,
      0.02,
      (t) => trill(t) * (sin(2 * PI * 2350 * t) + 0.5 * sin(2 * PI * 2540 * t) + 0.06 * noise(t)),
    ),
  ],
  ['horn', 0.75, held(0.72, 0.05, together(brass(233.1), brass(293.7), brass(349.2)))],
  ['drum', 0.7, together(tom(147), at(0.2, tom(110)))],
  ['two-note', 0.8, together(marimba(783.99), at(0.18, marimba(587.33)))],
  ['three-note', 0.75, together(reed(440, 0.1), at(0.14, reed(440, 0.1)), at(0.28, reed(659.26, 0.42)))],
  ['click', 0.2, together(block(1500), at(0.09, block(1150)))],
  ['pluck', 1, string(246.94)],
  ['rising', 0.45, held(0.43, 0.05, slide(370, 1110, 0.4, [1, 0.25, 0.08]))],
  ['falling', 0.45, held(0.43, 0.05, slide(1110, 370, 0.4, [1, 0.25, 0.08]))],
  [
    'gong',
    2.4,
    struck(
      147,
      [
        [1, 0.8, 0.9],
        [1.006, 0.7, 0.9],
        [1.52, 0.8, 0.7],
        [2.31, 0.8, 0.55],
        [2.93, 0.7, 0.45],
        [3.86, 0.5, 0.35],
        [5.17, 0.35, 0.22],
      ],
      0.03,
    ),
  ],
  // Rings twice and rests, so that it can be played over and over.
  [
    'alarm-bell',
    2,
    together(
      ...[0, 0.08, 0.16, 0.24, 0.32, 0.4, 0.7, 0.78, 0.86, 0.94, 1.02, 1.1].map((start, index) =>
        at(start, bell(index % 2 ? 1174.7 : 1396.9, 0.12)),
      ),
    ),
  ],
]

/** The last quarter dies away, however long the voice would ring on. */
function render(seconds, voice) {
  const length = round(seconds * sampleRate)
  return Float64Array.from(
    { length },
    (_, index) => voice(index / sampleRate) * min(1, (4 * (length - 1 - index)) / length),
  )
}

function levelled(samples) {
  const gain = Math.sqrt(loudness / loudest(samples))
  return samples.map((sample) => sample * gain)
}

function loudest(samples) {
  // The two filters of ITU-R BS.1770 for 48 kHz.
  const heard = filtered(
    filtered(
      samples,
      [1.53512485958697, -2.69169618940638, 1.19839281085285],
      [-1.69065929318241, 0.73248077421585],
    ),
    [1, -2, 1],
    [-1.99004745483398, 0.99007225036621],
  )
  const window = sampleRate / 5
  let energy = 0
  let most = 0
  for (let index = 0; index < heard.length; index += 1) {
    energy += heard[index] ** 2 - (index < window ? 0 : heard[index - window] ** 2)
    most = max(most, energy)
  }
  return most / window
}

function filtered(samples, [b0, b1, b2], [a1, a2]) {
  let [x1, x2, y1, y2] = [0, 0, 0, 0]
  return samples.map((x) => {
    const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2
    ;[x2, x1, y2, y1] = [x1, x, y1, y]
    return y
  })
}

/** A mono file of 16-bit samples. */
function wav(samples) {
  const file = Buffer.alloc(44 + samples.length * 2)
  file.write('RIFF')
  file.writeUInt32LE(file.length - 8, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(sampleRate, 24)
  file.writeUInt32LE(sampleRate * 2, 28)
  file.writeUInt16LE(2, 32)
  file.writeUInt16LE(16, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples.length * 2, 40)
  samples.forEach((sample, index) => {
    file.writeInt16LE(round(sample * 32_767), 44 + index * 2)
  })
  return file
}
