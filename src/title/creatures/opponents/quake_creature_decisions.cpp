// When the quake creature notices the hero, and how its ring of force reaches him.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/opponents/quake_creature_decisions.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/creatures/striking_ring.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/rings/quake_ring.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

using Record = QuakeCreatureRecord;

static f64 distance_to_hero(Ptr<SceneFrame> frame) {
    return distance(hero_position(), scene_frame_world(frame).translation());
}

GUEST_SUBSTITUTE(sub_000BA420, quake_creature_ring_reaches_hero);
bool quake_creature_ring_reaches_hero(Ptr<ActorRecord> creature) {
    return striking_ring_reaches_hero(creature->controller.as<Record>()->ring);
}

/// Puts the ring on the ground before the creature, at the height of the place that it defends.
static void place_ring(Ptr<ActorRecord> creature) {
    constexpr f32 ahead = 130;
    const auto record = creature->controller.as<Record>();
    if (!record->ring) {
        return;
    }
    const Mat4 world = scene_frame_world(creature->frame);
    Mat4 place = scene_frame_world(record->ring);
    place.translation() = world.translation() + world.axis(2) * ahead;
    if (const Ptr<NamedObject> ground = record->places[0]) {
        place.translation().y = scene_frame_world(ground->frame).translation().y;
    }
    scene_frame_place(record->ring, place);
}
GUEST_SUBSTITUTE(sub_000BA4D0, place_ring);

/// It reacts when the hero comes near one of its places, or near itself.
static bool reacts_to_hero(Ptr<Record> record) {
    constexpr Number margin{0x1FABB8, 100}, reach_of_itself{0x205018, 1000};
    const f64 reach = record->action.awareness ? f64{record->action.awareness->front_range} + margin : f64{margin};
    for (int i = 0; i <= record->added_place_count; ++i) {
        if (record->places[i] && distance_to_hero(record->places[i]->frame) < reach) {
            return true;
        }
    }
    const Vec3 hero = hero_position();
    return distance(record->action.position, hero) < reach_of_itself;
}
GUEST_SUBSTITUTE(sub_000BA240, reacts_to_hero);

/// While the hero keeps away, it strikes at the air, or stamps when it has been told to be fiercer.
static bool start_reaction(Ptr<Record> record) {
    constexpr f32 blend = 0.2f;  // seconds
    if (quake_creature_reacts_to_hero(record)) {
        character_model_play(record->models[Record::reaction], PlayMode::once, blend);
        return true;
    }
    if (record->mode >= 1 && record->mode < Record::calm) {
        record->state = Record::starting_stamp;
    } else if (record->mode == Record::calm) {
        character_model_play(character_model(record->action, CharacterModel::strike), PlayMode::once, blend);
    }
    return false;
}
GUEST_SUBSTITUTE(sub_000BAEC0, start_reaction);

}  // namespace title
