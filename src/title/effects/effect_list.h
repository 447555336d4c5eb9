// Keeps all live visual effects in one list and moves each of them on once per frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"
#include "title/system/released.h"

namespace title {

/// Draws an effect: first the scene calls it to queue the effect, then, when its turn has come, to draw it now.
using EffectDraw = void(Ptr<EffectObject> effect, const Mat4& matrix, bool draw_now);

/// Head of every visual effect: a SceneFrame with update callback.
struct EffectObject : SceneFrame {
    /// Classes may use the others.
    enum Flag : u32 {
        switched_off = 0x1,
    };

    u32 effect_flags;
    Callback<void(Ptr<EffectObject> effect)> update;  // called in every frame; null: none
    u8 unknown_232[8];
};
static_assert(sizeof(EffectObject) == 240);

inline constexpr Array<Ptr<EffectObject>, 512> live_effects{held<0x34FFD0>};  // without gaps, oldest first
inline constexpr Ptr<FrameDeltaTimer> effect_timer{0x351520};
inline constexpr Ptr<u32> effect_count{0x35152C};       // 0 to 512
inline constexpr Ptr<f32> effect_frame_time{0x351534};  // seconds since the last frame

/// How many of the console's 60 frames in a second the last frame was long. What the game moves by a fixed step in
/// each frame moves by this many steps: by one before a frame time is known.
inline f64 effect_frame_steps() {
    return *effect_frame_time != 0 ? 60 * f64{*effect_frame_time} : 1;
}

/// The same for what counts whole frames: how many of them have ended since the last frame, often none.
u32 effect_whole_frame_steps();

/// Creates an effect of a class and lists it; null when there is no memory.
Ptr<EffectObject> effect_object_create(Ptr<char> name, u32 node_type, u32 size);

/// Destroys an effect that owns nothing: takes it out of the list.
void effect_object_destroy(Ptr<EffectObject> effect);

/// An effect in the list gets its update in every frame; 512 fit.
void effect_list_add(Ptr<EffectObject> effect);
void effect_list_remove(Ptr<EffectObject> effect);

/// Work out the effect frame time and run the updates, of all effects or only of lights.
void effect_list_update();
void effect_list_update_lights();

/// An effect that is off draws nothing, as far as its class cares.
void effect_object_set_off(Ptr<EffectObject> effect, u32 off);
bool effect_object_is_off(Ptr<EffectObject> effect);

/// Gives the two empty detail texts that the effect browser shows for an effect.
void effect_object_describe(Ptr<EffectObject> effect, u32 unused, Ptr<char>& first_text, Ptr<char>& second_text);

/// For classes of effects that have nothing to report.
u32 effect_handler_return_zero();

/// Count the users of the list; the first one empties it.
void effect_list_init();
void effect_list_shutdown();

/// Register the plain effect that is never drawn.
void plain_effect_register();
void plain_effect_unregister();

}  // namespace title
