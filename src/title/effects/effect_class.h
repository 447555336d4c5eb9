// What effect classes share: how their records begin, how their effects are created and run, and the callbacks that
// several classes use.
//
// A class's file holds only what is its own. sprites/rising_smoke.cpp is a good one to begin with.
#pragma once

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/system/heap.h"

namespace title {

struct MaterialEffect : PhasedEffect {
    EffectMaterial material;
};
static_assert(sizeof(MaterialEffect) == 380);

struct SpriteEffect : MaterialEffect {
    EffectGeometry sprites;
};
static_assert(sizeof(SpriteEffect) == 400);

/// Stays where it was started, wherever its frame moves. The records that it draws follow: a pointer to their array.
struct AnchoredEffect : PhasedEffect {
    u32 wants_anchor;  // the next draw takes its place as the anchor
    Vec3 anchor;       // in the world
    EffectMaterial material;
    s32 count;  // of the records
};
static_assert(sizeof(AnchoredEffect) == 400);

struct ColouredEffect : PhasedEffect {
    s32 colour_set;  // parameter 0: 0 or 1
};
static_assert(sizeof(ColouredEffect) == 288);

/// Creates an effect that does nothing yet, for its class to fill in; null when there is no memory.
template <class Effect>
Ptr<Effect> effect_create(Ptr<char> name, u32 node_type) {
    return effect_object_create(name, node_type, sizeof(Effect)).template as<Effect>();
}
template <class Effect>
Ptr<Effect> effect_create(Ptr<char> name, Ptr<u32> node_type) {
    return effect_create<Effect>(name, *node_type);
}

/// Allocates cleared records and returns how many there are: none when there is no memory.
template <class Record>
s32 effect_records_create(Ptr<Record>& records, s32 count) {
    records = heap_new<Record>(static_cast<u32>(count));
    return records ? count : 0;
}

/// The colour of a vertex, from channels of 0 to 1; what lies beyond counts as the nearest of both.
u32 effect_colour(f64 red, f64 green, f64 blue, f64 alpha);
inline u32 effect_colour(const Vec4& colour) {
    return effect_colour(colour.x, colour.y, colour.z, colour.w);
}

/// While it lasts, places are drawn as they are seen: x to the right, y up, z the distance from the camera.
class CameraSpace {
  public:
    CameraSpace();
    ~CameraSpace();
    CameraSpace(const CameraSpace&) = delete;
    CameraSpace& operator=(const CameraSpace&) = delete;

    /// A place in the world as the camera sees it.
    static Vec3 of(const Vec3& place);
};

/// Enters a state; its phase begins and runs at a rate.
void phase_begin(PhasedEffect& effect, EffectState state, f32 rate);

/// Moves the phase on by a frame and returns whether it is over, its progress above 1.
bool phase_advance(PhasedEffect& effect);

/// Moves an effect that fades in and out on, and returns whether it has faded out. The progress stays at 1 then.
bool phase_fade(PhasedEffect& effect);

/// The same for an effect that fades out in two states, and holds when it has faded in.
bool phase_fade_two_ways(PhasedEffect& effect);

/// Moves an effect on that fades in and out and has sprites that come and go. It is idle once the last one is gone.
void phase_fade_with_sprites(PhasedEffect& effect, EffectGeometry& sprites);

/// Counts the time since an effect was drawn, which sets it back to 0. True after a second.
bool phase_is_unseen(f32& unseen_time);

/// Whether nothing is left of what an effect has sent out. That ages only while it is drawn, so out of sight it goes
/// all at once: else whoever waits for its end would wait for ever.
template <class Things>
bool phase_is_spent(Things&& things, f32& unseen_time) {
    if (phase_is_unseen(unseen_time)) {
        for (auto& thing : things) {
            thing.is_live = false;
        }
    }
    return std::ranges::none_of(things, [](const auto& thing) { return thing.is_live; });
}

/// Moves an effect on that runs once, and then stops by itself at a share of that rate.
void phase_run_and_stop(PhasedEffect& effect, f64 stopping_share);

/// How strongly an effect shows that fades in and out, 0 to 1.
f32 phase_strength(const PhasedEffect& effect);

/// Whether the frame is hidden on which an effect hangs.
bool effect_parent_is_hidden(Ptr<EffectObject> effect);

/// What a draw function begins with: whether to draw now. An idle effect is not drawn, and any other one waits in the
/// draw list at first, for what lies behind it.
bool effect_draws_now(Ptr<PhasedEffect> effect, const Mat4& matrix, bool draw_now);

/// The same for effects that are drawn after the scene: they wait in the draw list, and then in the draw queue.
bool effect_draws_last(Ptr<EffectObject> effect, const Mat4& matrix, bool draw_now);

/// Draws an effect that belongs to another one, at the place of that; nothing for null.
void effect_draw_child(Ptr<EffectObject> child, const Mat4& matrix);

/// Whether a period has passed since sprites last appeared. However long a frame is, they appear once in it,
/// and never more than 60 times in a second.
bool emission_is_due(f32& timer, f64 period);

/// A random number, 0 to 1, for what flickers. It changes 60 times in a second, however fast pictures follow: at 240 of
/// them nobody would see a flicker any more. All owners have their own numbers, and may have several.
f64 flicker(Ptr<const void> owner, u32 number = 0);

/// Where an effect stands in the world. What it is drawn with may lie between two places of its way, or in a mirror,
/// and only counts for an effect that hangs on nothing.
Mat4 effect_place(Ptr<EffectObject> effect, const Mat4& matrix);

/// Takes the place of an effect that was just started as its anchor.
void anchor_take(AnchoredEffect& effect, const Mat4& matrix);

// What follows goes into an effect's record and into the table of effect classes.

u32 phased_effect_get_state(Ptr<PhasedEffect> effect);
/// For effects without phases, which always run.
u32 endless_effect_get_state(Ptr<CommandedEffect> effect);
void phased_effect_reset(Ptr<PhasedEffect> effect);

/// Know the command to start, and the second one that to stop. The value is the rate.
void phased_effect_command_start(Ptr<PhasedEffect> effect, EffectCommand command, f32 value);
void phased_effect_command_start_stop(Ptr<PhasedEffect> effect, EffectCommand command, f32 value);

/// Runs once and is idle then. With `past_end` the progress stays where it was, a little above 1.
void phased_effect_update_run(Ptr<PhasedEffect> effect);
void phased_effect_update_run_past_end(Ptr<PhasedEffect> effect);

/// Runs once, then stops by itself at the same rate.
void phased_effect_update_run_and_stop(Ptr<PhasedEffect> effect);

/// Fades in and stays, until it is stopped and has faded out. With `rewind` the progress is 0 then, else 1.
void phased_effect_update_fade(Ptr<PhasedEffect> effect);
void phased_effect_update_fade_and_rewind(Ptr<PhasedEffect> effect);

/// The same for an effect whose sprites come and go: it begins without any, and lasts until the last one is gone.
void sprite_effect_command_start_stop(Ptr<SpriteEffect> effect, EffectCommand command, f32 value);
void sprite_effect_update_fade(Ptr<SpriteEffect> effect);

s32 coloured_effect_get_parameter(Ptr<ColouredEffect> effect, s32 parameter);
void coloured_effect_set_parameter(Ptr<ColouredEffect> effect, s32 parameter, s32 value);

// Free what the record owns and take the effect out of the effect list.

void commanded_effect_destroy(Ptr<CommandedEffect> effect);
void material_effect_destroy(Ptr<MaterialEffect> effect);
void sprite_effect_destroy(Ptr<SpriteEffect> effect);
void anchored_effect_destroy(Ptr<AnchoredEffect> effect);
/// For records that go on with a pointer to an array, or with its length and then the pointer.
void array_effect_destroy(Ptr<MaterialEffect> effect);
void counted_array_effect_destroy(Ptr<MaterialEffect> effect);
void sprite_array_effect_destroy(Ptr<SpriteEffect> effect);

/// Turns a colour channel of 0 to 255 into one of 0 to 1.
inline constexpr Number colour_unit{0x201B88, 1 / 255.0};  // a 255th

}  // namespace title
