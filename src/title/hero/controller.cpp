// Finds and frees the hero's controller.
#include "title/hero/controller.h"

#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/animations.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hold.h"
#include "title/hero/part_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Looks up the controller through the current hero and takes it down together with the animations,
// part table and glance entry that go with him.
GUEST_FUNCTION(sub_00091650, hero_controller_get);
Ptr<HeroController> hero_controller_get() {
    return *hero_actor ? (*hero_actor)->controller.as<HeroController>() : nullptr;
}

GUEST_FUNCTION(sub_00091150, hero_controller_destroy);
void hero_controller_destroy(Ptr<ActorRecord> hero) {
    const Ptr<HeroController> controller = hero->controller.as<HeroController>();
    hero_animations_release();
    hero_part_table_forget();
    glance_table_remove(hero);
    *held_hero = nullptr;
    *kept_model = nullptr;
    // The releases above run even for a hero without a controller.
    if (!controller) {
        return;
    }
    // The effect must be stopped while the record that points to it exists.
    if (controller->shock_effect) {
        effect_object_command(controller->shock_effect, EffectCommand::stop, 1);
    }
    // Cleared before the memory goes, so hero_controller_get cannot return a freed record.
    hero->controller = nullptr;
    heap_free(controller);
}

}  // namespace title
