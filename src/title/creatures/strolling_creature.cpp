// A creature that strolls, hits the hero when it touches him and gives way when it is hit.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/strolling_creature.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Moves a creature through states kept in its controller: one frame prepares a path stroll, the
// next sets it walking, and a hit during the walk makes it slide away from the hero and then stand
// for good. Each update carries out one state and waits until the character models are loaded. The
// way of the slide lies in the raw bytes of the same record and is written once, in the frame
// before the sliding starts.
GUEST_FUNCTION(sub_000693C0, strolling_creature_take_hit);
void strolling_creature_take_hit(Ptr<ActorRecord> creature) {
    const auto data = creature->controller.as<StrollingCreature>();
    // Only a hit during the stroll counts, so a creature that already gives way does not start
    // over.
    if (data && data->state == StrollingCreature::strolling && creature->message.kind == ActorMessage::hit) {
        data->state = StrollingCreature::hit;
    }
    // The message goes even when it was no hit, so that it is not handled again in the next frame.
    creature->message = {};
}

namespace {

using Data = StrollingCreature;

constexpr f32 rate = 24, blend = 0.1f;

/// The way on which it yields to a hit.
struct YieldingWay {
    Vec3 start;
    Vec3 end;
    f32 share;  // covered, 0 to 1
};

// The way lies over yield_data and must fit in its 276 bytes. It holds nothing useful until
// begin_to_yield has filled it.
YieldingWay& way_of(Data& data) {
    return reinterpret_cast<YieldingWay&>(data.yield_data);
}

/// Its path is the one that came with its behaviour state.
void create(Ptr<ActorRecord> creature) {
    const auto data = heap_new<Data>();
    creature->controller = data;
    // Without memory the controller stays null, and the update then does nothing.
    if (data) {
        data->action.path = creature->state_path;
        action_record_construct(creature, data->action);
        data->hit_count_property = named_object_get_property(creature, health_property).as<f32>();
    }
}
GUEST_SUBSTITUTE(sub_00069370, create);

void touch_hero(Ptr<ActorRecord> creature) {
    constexpr Number usual_damage{0x1FAC38, 0.1};
    const Ptr<ActorRecord> hero = *hero_actor;
    // A hero who is still busy is passed over, so a touch that lasts does not ask for a hit while
    // he is.
    if (hero && !actor_is_busy(hero) && hero_bearing_touches(creature)) {
        Vec3 place;
        hero_bearing_point(place);
        hero_request_hit(place, creature, named_object_number(creature, damage_property, usual_damage));
    }
}
GUEST_SUBSTITUTE(sub_00069400, touch_hero);

void play(const Data& data, CharacterModel model) {
    if (data.action.models && data.action.models->slots[model].model) {
        multi_part_model_play_whole(data.action.models->slots[model].model, PlayMode::loop, rate, blend);
    }
}

/// It gives way to the side that lies away from the hero.
void begin_to_yield(Ptr<ActorRecord> creature, Data& data) {
    constexpr f32 way = 100;
    const Vec3 start = scene_frame_world(creature->frame).translation();
    const Vec3 away = start - hero_position();
    // The height is dropped before the vector is normalised, so the way is level and a full 100
    // units long. With the hero at (30, 50, 40) from the creature, the direction is (-0.6, 0,
    // -0.8) and the way ends 60 and 80 units off.
    way_of(data) = {start, start + normalised(Vec3{away.x, 0, away.z}) * way, 0};
    data.state = Data::yielding;
}

void yield(Ptr<ActorRecord> creature, Data& data) {
    YieldingWay& way = way_of(data);
    // The share grows by the seconds of the frame, so the way takes one second at any frame rate.
    // The limit of 1 makes the last step land on the end.
    way.share = std::min(way.share + f32{*frame_duration}, 1.0f);
    scene_frame_move(creature->frame, interpolate(way.start, way.end, way.share));
    if (way.share >= 1) {
        data.state = Data::resting;
        play(data, CharacterModel::stand);
    }
}

void update(Ptr<ActorRecord> creature) {
    const auto data = creature->controller.as<Data>();
    const Ptr<ActionRecord> action = data ? Ptr<ActionRecord>::of(data->action) : nullptr;
    if (!data || !character_model_all_loaded(creature, *action)) {
        return;
    }
    switch (data->state) {
        case Data::beginning:
            action->kind = ActionKind::path_stroll;
            character_action_begin(creature, *action);
            // Hit class and state are written after the begin call, so they replace whatever it
            // left there.
            action->hit_class = HitClass::strolling;
            if (action->path) {
                action->state = ActionState::strolling;  // from the path's first point, whatever it is near
            }
            action->plays_idle_animations = action->is_running = false;
            play(*data, CharacterModel::stand);
            data->state = Data::setting_off;
            return;
        case Data::setting_off:
            // This goes into the stroll's data after the action has begun and before its first
            // update.
            action->data<PathStrollData>().height_is_free = true;
            character_action_update(creature, *action);
            play(*data, CharacterModel::walk);
            data->state = Data::strolling;
            return;
        case Data::strolling:
            character_action_update(creature, *action);
            // The touch is tested before the creature's own message is taken, so a creature hit in
            // this frame can still hurt the hero.
            strolling_creature_touch_hero(creature);
            if (actor_is_busy(creature)) {
                strolling_creature_take_hit(creature);
            }
            return;
        case Data::hit:
            return begin_to_yield(creature, *data);
        case Data::yielding:
            return yield(creature, *data);
        default:
            return;
    }
}
GUEST_SUBSTITUTE(sub_000694C0, update);

}  // namespace

}  // namespace title
