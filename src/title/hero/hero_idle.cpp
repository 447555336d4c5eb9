// The hero's idle moments.
#include "title/hero/hero_idle.h"

#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/hero/hero_acting.h"
#include "title/hero/hero_action_triggers.h"
#include "title/hero/hero_controller.h"
#include "title/hero/hero_prop_models.h"
#include "title/hud/focus_selection.h"
#include "title/hud/focus_target.h"
#include "title/models/anim_play_record.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/spells/hero_spell_buttons.h"
#include "title/system/hero_state.h"

#include "guest/substitute.h"

namespace title {

// Starts the idle state, runs it frame by frame and turns the hero's head towards the focus
// object. Starting loops the standing animation; the frame routine then serves action triggers,
// spell buttons and focus selection in that order, and a pushed stick sends him to the on-foot
// state. The glance changes no controller field and works through the glance table alone.
static void start_idling(Ptr<ActorRecord>, Ptr<HeroController>) {
    hero_play(HeroModel::standing, PlayMode::loop);
}
GUEST_SUBSTITUTE(sub_0008B9F0, start_idling)

static void idle(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    hero_action_trigger_scan(hero);
    hero_spell_button_dispatch(hero, controller);
    focus_selection_next();
    // The state is read again here because the calls above may already have chosen another one;
    // without this test a pushed stick would overwrite it.
    if (controller->state == HeroState::idling && stick_is_pushed()) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_0008BAF0, idle)

/// He looks at what he could aim at, as long as it is near.
static void glance(Ptr<ActorRecord> hero, Ptr<HeroController>) {
    constexpr f32 look_range = 600;
    constexpr s32 whole_object = -1;
    const Ptr<NamedObject> object = *focus_object;
    // Null object and null frame are ruled out before the distance is taken; at exactly 600 he no
    // longer looks.
    const bool is_near = object && object->frame &&
                         distance(scene_frame_world(hero->frame).translation(),
                                  scene_frame_world(object->frame).translation()) < look_range;
    if (is_near) {
        glance_table_set_target(hero, object, whole_object);
    } else if (const auto glance = glance_table_find(hero, false)) {
        glance->target = nullptr;  // his head turns back before the entry goes
    }
}
GUEST_SUBSTITUTE(sub_00090420, glance)

}  // namespace title
