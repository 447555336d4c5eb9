// How a launcher works, only the game's own code knows. Here it throws everybody who steps on it.
#include "title/objects/hero_launcher.h"

#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/objects/object_sound.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

// Launches the hero when he stands on a launcher. Creation only keeps the launcher from being a
// focus target; the work is in update, which compares the positions of hero and launcher, puts the
// hero into the launched state, and starts the launcher's animation and sound. Since update acts
// only on a hero on foot, that change of state also keeps the next call from launching him again.
void create(Ptr<ActorRecord> launcher) {
    launcher->flags |= NamedObject::no_focus_target;
}
GUEST_SUBSTITUTE(sub_000C5C80, create);

/// Nothing was made that needs to be freed.
void release(Ptr<ActorRecord>) {}
GUEST_SUBSTITUTE(sub_000C5C60, release);

void update(Ptr<ActorRecord> launcher) {
    constexpr f32 reach = 60, height = 20, rate = 30;
    const auto hero = (*hero_actor)->controller.as<HeroController>();
    const Vec3 way =
        scene_frame_world((*hero_actor)->frame).translation() - scene_frame_world(launcher->frame).translation();
    // Height and flat distance count separately: an offset of (30, 10, 40) is 50 away and hits,
    // (36, 10, 48) is exactly 60 and does not.
    const bool stands_on_it = std::abs(way.y) < height && length(Vec3{way.x, 0, way.z}) < reach;
    if (!stands_on_it || hero->state != HeroStates::on_foot) {
        return;
    }
    hero->state = HeroStates::start_launched;
    multi_part_def_swap_and_play(Ptr<MultiPartModelDef>::of(launcher->models), PlayMode::once, 0, 0xFFFF, rate, 0);
    // A launcher without such a part is silent.
    if (const Ptr<NamedObject> sound = named_object_find_part(launcher, GuestText("sound"))) {
        object_sound_attach(sound.as<ObjectSound>(), false);
    }
}
GUEST_SUBSTITUTE(sub_000C5F30, update);

}  // namespace

}  // namespace title
