// Prepares the opponent of one large encounter and helps the hero with thrown items as his health falls.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/navigation/arc_motion.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Time and step of one mode of the large encounter.
struct EncounterModeTimer {
    f32 time;  // seconds
    f32 limit;
    s32 step;  // up to 3 while he is strong, then up to 5
};
static_assert(sizeof(EncounterModeTimer) == 12);

/// Record of the opponent of the large encounter. More may follow.
struct EncounterData {
    /// From idle_start to recovering he has no idle behaviour.
    enum State : s32 {
        resting = 0,
        standing = 1,
        idle_start = 7,
        without_animation = 8,
        recovering = 9,
        has_waited = 10,
        greeting = 11,
        partner_is_near = 12,
        mode_is_over = 13,
        step_is_over = 14,
        mode_steps_are_over = 15,
        ending = 16,
        over = 17,
    };

    /// Whom the encounter's own code means by the first and last of these is not known.
    enum Engagement : u32 {
        not_engaged = 0,
        from_close = 1,
        from_afar = 2,
    };

    /// strong to weak follow from his strength; the first two stay until he has rested.
    enum Mode : s32 {
        unchosen = 0,
        sending_rings = 1,
        exhausted = 2,
        strong = 3,
        weakened = 4,
        weak = 5,
    };

    static constexpr u32 first_greeting = 7;  // of three models: his and those of his helpers

    enum ThrowPhase : u8 {
        nothing_thrown = 0,
        thrown = 1,
        landed = 2,  // it waits for the hero
    };

    State state;
    ActionRecord action;
    f32 mode_clock;        // seconds up to mode_clock_limit, then from 0 again; only while engaged
    f32 mode_clock_limit;  // by mode
    u8 unknown_700[16];
    f32 wait_time;   // seconds up to wait_limit, when he has_waited; not while engaged
    f32 wait_limit;  // by mode: 3, 2 or 1.2
    f32 idle_time;   // seconds up to idle_limit, when he begins to idle
    f32 idle_limit;
    u8 unknown_732[8];
    b8 mode_clock_has_run_out;  // until mode_is_over takes notice
    b8 uses_second_idle;        // idles by staged_encounter_idle_otherwise, not by staged_encounter_idle
    u8 unknown_742;
    b8 idle_is_suppressed;  // neither idle behaviour nor its variations run
    b8 is_active;           // timers run and spells hit only then
    b8 watches_first_ring;  // until that ring has ended
    b8 has_greeted;
    b8 rings_are_running;   // the rings are running one after another
    Vec3 partner_position;  // at height 0
    Vec3 position;          // at height 0
    u8 unknown_772[12];
    Vec3 forward;          // against which partner_ahead is measured
    Vec3 across;           // against which partner_across is measured
    Vec3 to_partner;       // unit vector, level
    f32 partner_distance;  // level
    u8 unknown_824[4];
    f32 partner_ahead;  // cosine between to_partner and forward
    f32 partner_aside;  // cosine between to_partner and side
    f32 partner_across;
    u8 unknown_840[16];
    Vec3 side;
    s32 strength;       // falls with each hit; chooses the mode: 9 and more, 5 to 8, 1 to 4
    f32 full_strength;  // what strength starts with
    s32 hit_loss;       // what a hit takes off strength
    u8 unknown_880[20];
    Engagement engagement;  // decides how long he waits between attacks
    u8 unknown_904[4];
    u32 partner_flags;  // bit 1: the partner is near on the side away from side
    u8 unknown_912[4];
    Ptr<QuakeRing> rings[4];        // run one after another; each can hit the hero
    CharacterModelSlot models[30];  // 0 to 4, 7 to 9 (greeting), 12 and 22 to 29 are released with the record
    u8 unknown_1172[24];
    Mode mode;
    EncounterModeTimer mode_timers[3];  // strong to weak
    u32 mode_result;                    // 1: the steps of a mode are done, and the rings are due
    u8 unknown_1240[112];
    Ptr<ActorRecord> companion;     // spells can hit it whenever they can hit the character
    Ptr<ActorRecord> partner;       // set by a script; the character itself when it has none
    Ptr<NamedObject> timed_effect;  // its frame is an effect that ends at timed_effect_limit; may be null
    f32 timed_effect_time;          // seconds; -1: not running
    f32 timed_effect_limit;
    Ptr<ThrowerHelperModels> active_helper_models;  // whose animation was started last: the second helper's
    Ptr<ActorRecord> first_helper;                  // named as the source of the rings' hits
    Ptr<ThrowerHelperModels> first_helper_models;
    u8 unknown_1384[4];
    Ptr<ThrowerHelperModels> second_helper_models;
    Ptr<ActorRecord> hopper;         // sent running when the hero's health falls
    Ptr<NamedObject> second_object;  // switched off with the others; its use is not known
    Ptr<NamedObject> item;           // thrown to the hero when his health falls
    ArcMotion item_flight;
    ThrowPhase throw_phase;
    u8 unknown_1485[3];
};

// From where, how fast and how high the item flies, and what the opponent is made of, only the game's own code knows.

/// Makes the linked item appear and throws it towards its target point.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data)> staged_encounter_throw_start{
    0x0005B080};

/// Follows the hero's health through five thresholds and helps him at each fall: throws the item or sends the hopper
/// running.
void staged_encounter_check_health();

/// Flies the thrown item and awards the full first vessel when the hero reaches it after its landing.
void staged_encounter_throw_update(Ptr<ActorRecord> object, Ptr<EncounterData> data);

/// Releases the character's models and its record when its behaviour state ends.
void staged_encounter_destroy(Ptr<ActorRecord> object);

/// Lets the fight end.
void staged_encounter_end(Ptr<EncounterData> data);

/// Three routines that staged_encounter_update calls. What they do and take, nobody knows.
inline constexpr Original<void()> staged_encounter_first_unknown{0x0005C0A0};
inline constexpr Original<void()> staged_encounter_second_unknown{0x0005C3F0};
inline constexpr Original<void()> staged_encounter_third_unknown{0x0005C520};

/// Chooses strong, weakened or weak from the character's remaining count and advances the timer of the current mode.
void staged_encounter_mode_update(Ptr<EncounterData> data, bool count_time);

/// Puts the level's encounter back to its start.
void staged_encounter_reset();

/// Forgets the encounter of the level before.
void staged_encounter_clear_steps();

/// Builds the character's record with its models, attached parts and linked objects when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> object)> staged_encounter_create{0x0005CDF0};

inline constexpr Ptr<Ptr<ActorRecord>> encounter_object{held<0x331BFC>};  // the character of the large encounter
inline constexpr Ptr<s32> encounter_stage{0x331C00};                      // 0 to 4

}  // namespace title
