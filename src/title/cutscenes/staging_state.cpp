// What a staged cutscene has done is noted in marks, and what it has created is destroyed with its end.
#include "title/cutscenes/staging_state.h"

#include <cstring>

#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/staged_cutscene.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/object_auras.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/files/file_stream.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Counts the users of cutscene staging, clears its state when the first one opens and undoes its
// work when the last one closes. In between, the staged cutscenes leave marks and pointers in this
// shared state, and closing reads them to learn what to stop, detach or destroy. Each opening
// needs its own close, or the count never returns to 0.
GUEST_FUNCTION(sub_000E2330, staging_state_open);
void staging_state_open() {
    if ((*staged_cutscene_user_count)++ == 0) {
        // Clears all bytes from lamps_are_lit up to, but not including, the counter: 0x3470D4 -
        // 0x346FF4 = 224 bytes. Marks and pointers that must start empty have to lie in this
        // range. Pointers are zeroed without being destroyed, so closing must have released them
        // before.
        std::memset(lamps_are_lit.get(), 0, staged_cutscene_user_count.address - lamps_are_lit.address);
        if (*current_level == Level::first_cutscene) {
            *duel_scenery = 0;
        }
    }
}

/// Destroys what a word leads to, if anything.
template <class Frame>
static void destroy(Ptr<Frame>& frame) {
    // A null pointer is passed over, and a destroyed one is set to null, so no slot is released
    // twice.
    if (frame) {
        scene_frame_destroy(frame.template as<SceneFrame>());
        frame = nullptr;
    }
}

static void stop_duel_effects() {
    constexpr f32 at_once = 100;
    for (const Ptr<char> name : {hero_duel_effect_name, opponent_duel_effect_name}) {
        // These effects are looked up by name and only stopped; the staging does not destroy them.
        if (const Ptr<NamedObject> object = named_object_find(name); object && object->frame) {
            effect_object_command(object->frame.as<EffectObject>(), EffectCommand::stop, at_once);
        }
    }
}

static bool is_duel() {
    return level_is_beam_duel() || *current_level == Level::beam_duel_cutscene;
}

GUEST_FUNCTION(sub_000E2460, staging_state_close);
void staging_state_close() {
    constexpr s32 duel_outcome = 35;
    // The first test keeps a close without an opening from taking the unsigned count below 0.
    // After that only the last close goes on: a count of 2 drops to 1 and returns.
    if (*staged_cutscene_user_count == 0 || --*staged_cutscene_user_count > 0) {
        return;
    }
    if (*staged_flicker_light) {
        // create_light attached the light to the rooms, so it is detached before it is destroyed.
        effect_light_detach_from_rooms(staged_flicker_light->as<EffectLight>());
        destroy(*staged_flicker_light);
    }
    if (*aura_is_added) {
        if (const Ptr<NamedObject> object = named_object_find(aura_object_name)) {
            object_aura_remove(object);
        }
        *aura_is_added = false;
    }
    destroy(*target_glow);
    destroy(*room_effect);
    if (*duel_effects_are_tied) {
        stop_duel_effects();
    }
    if (*duel_wipe_has_begun && is_duel()) {
        screen_wipe_fade();
    }
    // Both arrays have seven slots and share the lamp's index. A lamp without a light has a null
    // slot, which destroy passes over.
    for (int i = 0; i < staged_lights.size(); ++i) {
        destroy(staged_effects[i]);
        destroy(staged_lights[i]);
    }
    *lamps_are_lit = false;
    if (*current_cutscene == duel_outcome) {
        duel_scenery_show_second();
    }
}

}  // namespace title
