// The hero uses an item, or takes up one that he has thrown.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/carrying/item.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/models/animation/anim_play_record.h"
#include "title/system/hero_state.h"

namespace title {

/// A full vessel gives all of his health back.
static void start_drinking(Ptr<ActorRecord>, Ptr<HeroController>) {
    constexpr Number full_health{0x1FABB8, 100};
    hero_play(HeroModel::throwing, PlayMode::once);
    hero_health_change(static_cast<f32>(full_health));
}
GUEST_SUBSTITUTE(sub_0008FCE0, start_drinking);

static void start_taking_up(Ptr<ActorRecord>, Ptr<HeroController>) {
    hero_play(HeroModel::throwing, PlayMode::once);
}
GUEST_SUBSTITUTE(sub_000910F0, start_taking_up);

GUEST_FUNCTION(sub_00091120, hero_item_retrieve_update);
void hero_item_retrieve_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    if (!actor_is_animated(hero)) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_0008FD60, hero_item_retrieve_update);

}  // namespace title
