/*
 * Holds the visual identities of scenes as plain data, with no logic of its own. Football and the
 * other team sports group their rows by family and then by kind of moment, the team sports under
 * one more level for the sport; esports goes by title straight to the kind, without families. The
 * grouping carries meaning, since the recipe tests judge likeness more strictly or loosely
 * depending on whether two scenes share a family. A row moved to another family may therefore
 * clash with scenes it was clear of before. The parts of an identity go by position, and all three
 * are plain strings, so the compiler does not notice when two are swapped.
 */
import type { BySport } from '../model/Sport'
import type { MomentVariant } from '../moments/MomentKey'
import type { MomentKind } from '../moments/MomentKind'

/** What a scene is known by: its silhouette, the way it moves and its beat. */
export type Identity = readonly [silhouette: string, trajectory: string, rhythm: string]

/**
 * Partial lets a table leave kinds out, so a forgotten row compiles and a lookup has to reckon
 * with undefined. A misspelt kind, on the other hand, is rejected, because the keys are limited to
 * the union. The default covers tables keyed by kind alone; football passes a wider union so that
 * variants such as assist can have rows beside the kinds they belong to. Readonly here and on the
 * tuple keeps code that uses a table from changing rows that others read too.
 */
type Rows<Key extends string = MomentKind> = Readonly<Partial<Record<Key, Identity>>>
/**
 * Family names are free strings, unlike the kinds inside them: a misspelt family compiles and
 * simply becomes a family of its own, with its scenes then compared across families instead of
 * within one. The same name may appear under several sports, as scores and phases do. Inside one
 * sport a rhythm may recur in different families when silhouette and trajectory differ, as
 * slide-settle does for football's postponed and player_lineup_bench. Within one family a
 * silhouette may recur when the rhythm differs, as rails-and-centre-dot does for suspended and
 * resumed.
 */
type Families<Key extends string = MomentKind> = Readonly<Record<string, Rows<Key>>>

/**
 * One tuple used by basketball, American football, ice hockey, rugby and handball, so an edit here
 * changes the lead change in all five. A sport that needs its own look has to get a row of its own
 * instead. The type annotation matters: without it the literal would be inferred as an array of
 * strings of unknown length, which does not fit a row of exactly three.
 */
const leadChange: Identity = ['two-score-rails', 'rails-cross', 'cross-settle-label']
/**
 * Shared in the same way by football, where it sits in the goals family, and by the scores of
 * basketball, American football, ice hockey and rugby. Its rhythm must stay distinct from those
 * beside it in each of these families, so before changing tick-settle compare the new value with
 * the neighbours in all five places, not just one. Handball and cricket have no row for it.
 */
const scoreUpdate: Identity = ['score-blocks', 'realign-under-line', 'tick-settle']

/** By family. */
export const footballIdentities: Families<MomentKind | MomentVariant> = {
  goals: {
    goal: ['ball-and-mesh', 'shot-into-net', 'strike-stretch-settle'],
    assist: ['pass-dot-and-mesh', 'elbow-pass-then-shot', 'pass-beat-strike'],
    penalty_scored: ['spot-ball-keeper-bars', 'vertical-release', 'hold-fire-close'],
    own_goal: ['ball-and-bent-mesh', 'reverse-into-net', 'backward-drift-settle'],
    penalty_missed: ['ball-and-target-ring', 'past-outside', 'release-contract'],
    score_update: scoreUpdate,
    goal_disallowed: ['retracting-net-and-digit', 'retract-unwind', 'pull-back-hold'],
    correction: ['brackets-and-digit', 'replace-digit', 'dissolve-swap'],
  },
  cards: {
    yellow_card: ['single-card', 'pivot-up-tilt', 'rise-tilt-hold'],
    red_card: ['tall-card', 'snap-up-lock', 'stamp-lock'],
    second_yellow: ['two-stacked-cards', 'top-rotates-into-red', 'stack-rotate-lock'],
    substitution: ['two-arrow-markers', 'exchange-vertical', 'out-then-in'],
    var_decision: ['bracket-corners', 'contract-onto-mark', 'converge-hold'],
    penalty_awarded: ['spot-and-target-ring', 'press-into-ring', 'resolve-press'],
  },
  phases: {
    kickoff: ['centre-dot-and-halves', 'split-roll-across', 'draw-roll'],
    half_time: ['centre-circle-and-seam', 'fold-inward', 'close-hold'],
    second_half: ['halftime-bar-and-lanes', 'open-into-lanes', 'separate-reconnect'],
    extra_time_break: ['two-time-bars', 'hinge-open-gap', 'hinge-beat'],
    extra_time_start: ['pitch-border-and-strip', 'extend-beyond', 'two-short-beats'],
    shootout_start: ['spot-pairs', 'appear-in-pairs', 'unfold-below'],
    shootout_scored: ['spot-and-filled-post', 'low-drive-to-post', 'run-strike-fill'],
    shootout_missed: ['spot-and-empty-post', 'drive-wide-of-post', 'run-strike-fade'],
    full_time: ['whistle-arcs-and-perimeter', 'close-around-score', 'close-lock'],
    final_after_extra_time: ['et-strip-and-bracket', 'fold-into-bracket', 'fold-lock'],
    shootout_final: ['spot-row-and-winner-bracket', 'resolve-into-bracket', 'settle-below'],
  },
  interruptions: {
    suspended: ['rails-and-centre-dot', 'clamp', 'clamp-hold'],
    interrupted: ['pitch-line', 'break-offset', 'snap-hold'],
    resumed: ['rails-and-centre-dot', 'release-forward', 'release-roll'],
  },
  admin: {
    postponed: ['clock-face-and-calendar-tab', 'slide-behind', 'slide-settle'],
    cancelled: ['pitch-outline-and-slash', 'shrink-into-slash', 'shrink-seal'],
    abandoned: ['field-line-open-end', 'stop-open', 'stop-hold'],
    awarded_result: ['score-plaque-and-closed-field', 'press-plaque', 'press-settle'],
    walkover: ['participant-lane', 'close-before-centre', 'withdraw-state'],
  },
  lineups: {
    starting_soon: ['clock-hand-and-pitch-mark', 'stop-at-mark', 'sweep-stop'],
    player_lineup_starting: ['one-dot-and-eleven-row', 'rise-into-row', 'lift-join'],
    player_lineup_bench: ['one-dot-and-side-rail', 'slide-onto-rail', 'slide-settle'],
    player_lineup_absent: ['formation-and-outlined-gap', 'leave-gap', 'fade-outline'],
  },
}

/** By sport, then by family. */
export const teamSportIdentities: Readonly<BySport<Families>> = {
  basketball: {
    scores: {
      free_throw: ['ball-over-rim-line', 'straight-drop', 'drop-compress-tick'],
      two_pointer: ['ball-under-rim', 'short-arc', 'arc-flex-settle'],
      three_pointer: ['ball-and-three-ticks', 'long-arc-then-ticks', 'arc-land-three-ticks'],
      dunk: ['ball-driving-rim', 'downward-through-bending-rim', 'drive-bend-rebound'],
      buzzer_beater: ['ball-and-closing-clock-ring', 'arc-as-ring-closes', 'arc-ring-shuts-hold'],
      lead_change: leadChange,
      score_update: scoreUpdate,
    },
    phases: {
      tip_off: ['ball-over-centre-circle', 'rise-and-tap', 'lift-tap-settle'],
      period_end: ['quarter-grid-panel', 'one-panel-rotates-shut', 'turn-seal-hold'],
      half_time: ['two-court-halves', 'halves-part', 'part-breathe-hold'],
      overtime_start: ['court-frame-plus-band', 'side-band-extends', 'stretch-snap-hold'],
      final: ['court-rails', 'rails-close-inward', 'close-hold'],
      final_overtime: ['court-rails-and-band', 'band-folds-then-rails-close', 'fold-close-hold'],
    },
  },
  'american-football': {
    scores: {
      touchdown: ['ball-and-end-zone-bars', 'crosses-plane-six-yard-marks', 'cross-marks-settle'],
      extra_point: ['small-uprights', 'short-kick-through', 'tick-through-hold'],
      two_point_conversion: ['paired-end-zone-marks', 'cut-through-pair', 'cut-fill-hold'],
      field_goal: ['tall-uprights', 'rising-arc-between-prongs', 'rise-pass-hold'],
      safety: ['end-zone-bracket', 'bracket-seals-behind-ball', 'close-two-marks'],
      turnover: ['crossing-pass-lane', 'ball-reverses-at-crossing', 'reverse-snap-hold'],
      lead_change: leadChange,
      score_update: scoreUpdate,
    },
    phases: {
      kickoff: ['ball-on-tee', 'tee-lift-and-arc-out', 'hold-strike-arc'],
      period_end: ['quarter-tiles', 'one-tile-flips', 'flip-seal-hold'],
      half_time: ['field-halves', 'halves-part', 'part-breathe-hold'],
      overtime_start: ['field-plus-end-band', 'band-extends', 'stretch-snap-hold'],
      final: ['H-posts-and-field', 'posts-bracket-closes', 'close-hold'],
      final_overtime: ['posts-and-band', 'band-folds-then-close', 'fold-close-hold'],
    },
  },
  'ice-hockey': {
    scores: {
      goal: ['flat-puck-and-square-mesh', 'low-slide-into-net', 'slide-strike-settle'],
      shootout_goal: ['puck-between-posts', 'snaking-deke-to-marker', 'weave-strike-hold'],
      lead_change: leadChange,
      score_update: scoreUpdate,
    },
    phases: {
      face_off: ['puck-on-centre-dot', 'drop-and-split', 'drop-split-settle'],
      period_end: ['three-period-bars', 'one-bar-fills', 'fill-seal-hold'],
      intermission: ['rink-corners', 'corners-fold-in', 'fold-breathe-hold'],
      overtime_start: ['rink-plus-band', 'band-extends', 'stretch-snap-hold'],
      shootout_start: ['two-small-posts', 'posts-rise', 'rise-hold'],
      final: ['puck-trail', 'trail-freezes', 'glide-freeze-hold'],
      final_overtime: ['trail-and-band', 'band-folds-then-freeze', 'fold-freeze-hold'],
      final_shootout: ['posts-and-trail', 'posts-close-on-trail', 'close-hold'],
    },
  },
  cricket: {
    scores: {
      wicket: ['three-stumps-and-two-bails', 'bails-lift-and-fall', 'lift-spin-drop-hold'],
      runs_milestone: ['oval-and-rolling-ball', 'ball-laps-the-rope', 'roll-close-tick'],
    },
    phases: {
      first_ball: ['pitch-strip-stumps-and-ball', 'ball-down-the-strip', 'run-up-bounce-settle'],
      innings_end: ['stumps-and-innings-bar', 'bar-caps-and-lifts', 'fill-cap-lift-hold'],
      stumps: ['three-stumps-and-ground-line', 'stumps-pulled-and-laid', 'lift-lay-hold'],
      result: ['raised-bat-over-stumps', 'bat-rises-ring-closes', 'rise-ring-hold'],
      draw: ['two-bats-level', 'bats-meet-level', 'meet-level-hold'],
      tie: ['balance-bar-on-stumps', 'bar-tips-and-levels', 'tip-tip-level-hold'],
    },
  },
  rugby: {
    scores: {
      try: ['oval-ball-and-try-line', 'dive-over-line-ground', 'dive-press-hold'],
      converted_try: ['grounded-ball-and-H-posts', 'ground-then-kick-between-posts', 'press-lift-pass-hold'],
      conversion: ['kicking-tee-and-H-posts', 'tee-arc-over-crossbar', 'strike-rise-pass'],
      three_points: ['H-posts-and-three-ticks', 'pass-over-bar-then-three-ticks', 'pass-tick-tick-tick'],
      lead_change: leadChange,
      score_update: scoreUpdate,
    },
    phases: {
      kickoff: ['ball-on-halfway-and-ten-metre-line', 'drop-and-hang-over-ten', 'drop-hang-land'],
      half_time: ['pitch-halves-and-lowered-posts', 'halves-part-posts-fold', 'part-fold-hold'],
      second_half: ['pitch-halves-and-raised-posts', 'halves-close-posts-rise', 'close-rise-hold'],
      extra_time_start: ['pitch-and-in-goal-bands', 'in-goal-bands-extend', 'extend-two-beats-hold'],
      full_time: ['two-H-posts-and-ball', 'posts-slide-to-centre', 'slide-meet-hold'],
      final_after_extra_time: ['H-posts-ball-and-band', 'band-folds-then-posts-meet', 'fold-meet-hold'],
    },
  },
  handball: {
    scores: {
      scoring_run: ['goal-and-stacked-run-marks', 'quick-shots-stack-marks', 'shot-shot-shot-hold'],
      lead_change: leadChange,
    },
    phases: {
      throw_off: ['ball-on-centre-line', 'pass-from-centre', 'dip-release-glide'],
      half_time: ['court-halves-and-goal-areas', 'halves-part-areas-dim', 'part-dim-hold'],
      second_half: ['two-goals-and-centre-line', 'goals-swap-ends', 'slide-pass-settle'],
      extra_time_start: ['court-and-two-short-bands', 'short-bands-extend-twice', 'two-beats-snap-hold'],
      shootout_start: ['goal-and-seven-metre-mark', 'mark-appears-keeper-steps-in', 'appear-step-hold'],
      full_time: ['two-goals-and-closing-court', 'goals-slide-in-court-seals', 'slide-seal-hold'],
      final_after_extra_time: ['goals-court-and-band', 'band-folds-then-goals-seal', 'fold-seal-hold'],
      shootout_final: ['goal-and-penalty-row', 'row-resolves-to-winner', 'fill-resolve-hold'],
    },
  },
}

/** By title. */
export const esportsIdentities: Readonly<Record<string, Rows>> = {
  'cs-go': {
    match_live: ['two-tactical-lanes', 'converge', 'approach-meet'],
    map_result: ['tactical-tile', 'rotate-then-lock', 'turn-lock'],
    series_result: ['map-tiles-and-steel-bracket', 'slide-into-bracket', 'slide-clamp'],
  },
  'league-of-legends': {
    match_live: ['three-lane-paths', 'illuminate-outward', 'ripple-out'],
    map_result: ['crystal-facets', 'close-around-winner', 'converge-seal'],
    series_result: ['rising-facets-crest', 'rise-assemble', 'lift-settle'],
  },
  'dota-2': {
    match_live: ['river-curve', 'divide-two-paths', 'split-flow'],
    map_result: ['stone-core', 'lift-and-settle', 'lift-drop'],
    series_result: ['stone-pillars-over-pips', 'join-over-pips', 'raise-join'],
  },
  valorant: {
    match_live: ['cut-gate-and-two-leaves', 'blades-cut-leaves-part', 'cut-cut-part'],
    map_result: ['notched-blade', 'slash-across', 'slash-rest'],
    series_result: ['eight-facet-star', 'facets-fly-in', 'fly-in-pairs-lock'],
  },
  'r6-siege': {
    match_live: ['barricade-slats', 'retract-sequentially', 'step-retract'],
    map_result: ['shield-outline', 'close-over-tile', 'close-seal'],
    series_result: ['protective-panels', 'stack-vertically', 'stack-beat'],
  },
  mlbb: {
    match_live: ['two-curved-paths', 'spiral-onto-centre', 'spiral-settle'],
    map_result: ['curved-crest', 'half-orbit-turn', 'orbit-stop'],
    series_result: ['orbiting-shards', 'gather-radial', 'gather-lock'],
  },
  kog: {
    match_live: ['parallel-banners', 'unfurl-downward', 'unfurl-hold'],
    map_result: ['seal-and-square-border', 'land-and-expand', 'land-expand'],
    series_result: ['tiered-banners', 'unfold-upward', 'unfold-stack'],
  },
  ow: {
    match_live: ['objective-ring', 'open-into-two-arcs', 'open-hold'],
    map_result: ['objective-arc', 'complete-around-winner', 'sweep-complete'],
    series_result: ['payload-rail-and-seal', 'carry-into-seal', 'carry-stop'],
  },
  'starcraft-2': {
    match_live: ['branching-paths-and-hex-core', 'connect-to-core', 'branch-connect'],
    map_result: ['hex-cells', 'transfer-to-cluster', 'hop-settle'],
    series_result: ['hex-constellation', 'build-stepped', 'step-build'],
  },
  rl: {
    match_live: ['arena-horizon-and-ball', 'launch-over', 'draw-launch'],
    map_result: ['arena-ball-and-gate', 'ricochet-into-gate', 'bounce-enter'],
    series_result: ['boost-ribbon', 'loop-once-around', 'loop-settle'],
  },
  'cod-mw': {
    match_live: ['radar-wedge-and-grid', 'one-sweep', 'sweep-hold'],
    map_result: ['capture-pennant', 'rise-squared-path', 'rise-corner'],
    series_result: ['victory-ribbon-and-markers', 'thread-through', 'thread-settle'],
  },
  fifa: {
    match_live: ['digital-pitch-tiles', 'turn-in-sequence', 'sequential-flip'],
    map_result: ['tiled-goal-face', 'flip-reveal', 'flip-hold'],
    series_result: ['scoreboard-segments-and-shield', 'fold-into-shield', 'fold-lock'],
  },
}
