// The list of live effects, and the plain effect that draws nothing.
#include "title/effects/effect_list.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "title/effects/effect_class_registry.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_light.h"
#include "title/effects/scenery/falling_snow.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/log_once.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

/// Some effects name whom they lead to, and others that they launch.
static const Holder live_effect_holder{[] {
    // Slots from effect_count on can still hold pointers of effects already removed, so only the
    // live part is looked at.
    for (const Ptr<EffectObject> effect : live_effects.first(*effect_count)) {
        forget_released_in_block(effect);
    }
}};

GUEST_FUNCTION(sub_000F5BE0, effect_object_create);
Ptr<EffectObject> effect_object_create(Ptr<char> name, u32 node_type, u32 size) {
    const auto effect = scene_frame_create(name, node_type, size).as<EffectObject>();
    // Creation can fail, and a null must not get into the list, where the update loop would read
    // through it.
    if (effect) {
        effect_list_add(effect);
    }
    return effect;
}

GUEST_FUNCTION(sub_000F5EB0, effect_object_destroy);
void effect_object_destroy(Ptr<EffectObject> effect) {
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F5B30, effect_list_add);
void effect_list_add(Ptr<EffectObject> effect) {
    // The fountain starts hidden in every level, the snow in every level but the snow cutscene.
    // This happens before the list is checked for room, so it holds for an effect that no longer
    // fits too.
    const bool starts_hidden = effect->type == *particle_fountain_node_type ||
                               (effect->type == *falling_snow_node_type && *current_level != Level::snow_cutscene);
    if (starts_hidden) {
        scene_frame_set_visible(effect, false);
    }
    // An effect that finds the list full still exists and goes back to the caller, but it gets no
    // updates. Its later removal is harmless, since the search there simply misses it.
    if (*effect_count < u32{live_effects.size()}) {
        live_effects[(*effect_count)++] = effect;
    } else {
        log_once("[EFFECT] too many effects live: new ones stand still");
    }
}

GUEST_FUNCTION(sub_000F5B90, effect_list_remove);
void effect_list_remove(Ptr<EffectObject> effect) {
    const std::span effects(live_effects.begin(), *effect_count);
    const auto place = std::find(effects.begin(), effects.end(), effect);
    if (place != effects.end()) {
        // Moving the later entries down keeps the list without gaps and oldest first: removing B
        // from A, B, C, D leaves A, C, D and a count of 3, with a stale D in the fourth slot.
        std::copy(place + 1, effects.end(), place);
        --*effect_count;
    }
    // Runs for an unlisted effect too, since one that did not fit in the list may still be queued
    // for drawing.
    effect_draw_queue_remove(effect);
}

static void effect_list_remove_entry(Ptr<EffectObject> effect) {
    effect_list_remove(effect);
}
GUEST_FUNCTION(sub_000F5C20, effect_list_remove_entry);

/// An update may create effects, which are visited too, and destroy its own: then the next one misses a frame.
static void update_effects(bool lights_only) {
    *effect_frame_time = static_cast<f32>(frame_delta_timer_get(effect_timer));
    // The count is read again on each pass, so effects appended by an update get their turn in the
    // same frame. If entry 2 destroys itself, entry 3 moves to place 2 while i goes on to 3, which
    // is the missed one.
    for (u32 i = 0; i < *effect_count; ++i) {
        const Ptr<EffectObject> effect = live_effects[i];
        if (effect->update && (!lights_only || effect->type == *effect_light_node_type)) {
            effect->update(effect);
        }
    }
}

u32 effect_whole_frame_steps() {
    if (*effect_frame_time == 0) {
        return 1;
    }
    // Subtracting two rounded clock positions, rather than rounding the frame time, keeps
    // fractions from getting lost. With frames of 0.008 s, the clock going from 10.004 to 10.012
    // gives 601 - 600 = 1 step, and on to 10.020 gives 601 - 601 = 0.
    const auto frames_until = [](f64 seconds) { return std::lround(60 * seconds); };
    const f64 now = *frame_clock_seconds;
    const long steps = frames_until(now) - frames_until(now - *effect_frame_time);
    // Without the lower limit, -1 would become 4294967295 steps in the unsigned result.
    return static_cast<u32>(std::max(steps, 0l));  // the clock may have been put back
}

GUEST_FUNCTION(sub_000F5C70, effect_list_update);
void effect_list_update() {
    update_effects(false);
}

GUEST_FUNCTION(sub_000F5CC0, effect_list_update_lights);
void effect_list_update_lights() {
    // This also sets the shared effect_frame_time, though effects other than lights stand still.
    update_effects(true);
}

GUEST_FUNCTION(sub_000F5C30, effect_object_set_off);
void effect_object_set_off(Ptr<EffectObject> effect, u32 off) {
    // Clearing the bit first lets any nonzero value switch off and zero switch on, while the other
    // flag bits stay as they are.
    effect->effect_flags &= ~EffectObject::switched_off;
    if (off) {
        effect->effect_flags |= EffectObject::switched_off;
    }
}

GUEST_FUNCTION(sub_000F5C60, effect_object_is_off);
bool effect_object_is_off(Ptr<EffectObject> effect) {
    return effect->effect_flags & EffectObject::switched_off;
}

GUEST_FUNCTION(sub_000F5D20, effect_object_describe);
void effect_object_describe(Ptr<EffectObject>, u32, Ptr<char>& first_text, Ptr<char>& second_text) {
    first_text = second_text = empty_text;
}

GUEST_FUNCTION(sub_000F5D10, effect_handler_return_zero);
u32 effect_handler_return_zero() {
    return 0;
}

constexpr Ptr<u32> effect_list_users{0x351538};

GUEST_FUNCTION(sub_000F5E50, effect_list_init);
void effect_list_init() {
    // Later users join the list as it is; clearing it again would drop effects that are still
    // live.
    if (*effect_list_users == 0) {
        *effect_count = 0;
        *queued_effect_count = 0;
        *effect_queue_is_drawn = 0;
        frame_delta_timer_reset(effect_timer);
        *effect_frame_time = 0;
    }
    ++*effect_list_users;
}

GUEST_FUNCTION(sub_000F5E90, effect_list_shutdown);
void effect_list_shutdown() {
    // An unmatched call must not wrap the unsigned count, or the next init would no longer see 0
    // and would not empty the list. The entries themselves stay until that init.
    if (*effect_list_users > 0) {
        --*effect_list_users;
    }
}

constexpr Ptr<u32> plain_effect_node_type{0x351540};
constexpr Ptr<u32> plain_effect_users{0x351544};

// Registering and unregistering both pass this one object, so they work on the same node type and
// user count.
static const EffectClass plain_class{.node_type = plain_effect_node_type,
                                     .users = plain_effect_users,
                                     .destroy = effect_object_destroy,
                                     .base = effect_list_use};

GUEST_FUNCTION(sub_000F5EC0, plain_effect_register);
void plain_effect_register() {
    effect_class_register(plain_class);
}

GUEST_FUNCTION(sub_000F5F10, plain_effect_unregister);
void plain_effect_unregister() {
    effect_class_unregister(plain_class);
}

}  // namespace title
