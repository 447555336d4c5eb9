// The hero takes up an item that he has thrown.
#include "title/hero/hero_item.h"

#include "title/actors/actor_record.h"
#include "title/hero/hero_acting.h"
#include "title/hero/hero_controller.h"
#include "title/system/hero_state.h"

namespace title {

GUEST_FUNCTION(sub_00091120, hero_item_retrieve_update)
void hero_item_retrieve_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    if (!hero_is_animated(hero)) {
        controller->state = HeroState::start_on_foot;
    }
}

}  // namespace title
