// The hero while somebody has caught him.
#include "title/hero/hurt/caught.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/models/anim_play_record.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

#include "guest/substitute.h"

namespace title {

/// He stands still and upright until he is let go.
static void be_caught() {
    const Ptr<ActorRecord> hero = *hero_actor;
    Mat4 place = scene_frame_world(hero->frame);
    place.axis(1) = {0, 1, 0};
    place.axis(2).y = 0;
    normalise(place.axis(2));
    place.axis(0) = normalised(cross(place.axis(1), place.axis(2)));
    scene_frame_place(hero->frame, place, true);
    hero_play(HeroModel::standing, PlayMode::loop);
    hero_controller_get()->state = HeroState::caught;
}
GUEST_SUBSTITUTE(sub_0008BE40, be_caught);

static void stay_caught(Ptr<ActorRecord> hero, Ptr<HeroController>) {
    if (!hero_is_animated(hero)) {
        hero_play(HeroModel::standing, PlayMode::loop);
    }
}
GUEST_SUBSTITUTE(sub_0008BEF0, stay_caught);

static void be_let_go() {
    hero_controller_get()->state = HeroState::start_on_foot;
}
GUEST_SUBSTITUTE(sub_0008BF40, be_let_go);

}  // namespace title
