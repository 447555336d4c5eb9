// What props do once a character has brought them out, where the game's own code is missing: they fly as they are
// thrown or set down, and pass the time in their sockets.
#include "title/actors/prop_object_behaviour.h"

#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/hero/touching/contact_registry.h"
#include "title/maths/matrix.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/level_box_list.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/moving_body.h"
#include "title/rooms/entity_volumes.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Runs one prop per call of update, as a state machine that acts only while the prop is enabled
// and its models are ready. Others set the first state of a path and act carries it on: a thrown
// prop goes from leaving_hands through flying and landing to lying, or is lost; one set down flies
// for a fixed time and ends at_place; one in a socket circles through resting, choosing_variant
// and playing_variant. launch fills the Flight inside the record, which the flying states then
// read and advance.
constexpr f32 rate = 24, blend = 0.2f;

/// How a prop flies; kept in a part of its record that the game uses in its own way.
struct Flight {
    MovingBody body;
    Vec3 offset;  // from the prop's frame to its body, which the hero held in his hands
};

// The contents mean something only after launch has filled them. If Flight outgrew the 324 bytes,
// it would run into is_plain and the fields behind it, which the assertion prevents.
Flight& flight_of(PropStateRecord& prop) {
    static_assert(sizeof(Flight) <= sizeof(prop.unknown_252));
    return reinterpret_cast<Flight&>(prop.unknown_252);
}

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 fade) {
    if (model) {
        multi_part_model_play_whole(model, mode, rate, fade);
    }
}

// Time limits count from the start of a state, so a change of state should go through here. The
// step is left alone; choose_variants resets it itself.
void enter(PropStateRecord& prop, PropStateRecord::State state) {
    prop.state = state;
    prop.state_time = 0;
}

/// In the air it does not move by itself.
void hold_still(Ptr<MultiPartModel> model) {
    constexpr f32 held_frame = 50;
    if (model) {
        play(model, PlayMode::once, 0);
        // Comes after the start of the animation, which would otherwise begin from its own first
        // frame.
        multi_part_model_set_frame(model, held_frame);
        multi_part_model_pause(model);
    }
}

/// The prop leaves the hero's hands as it is in them, with a speed.
void launch(Ptr<ActorRecord> object, PropStateRecord& prop, const Vec3& velocity) {
    constexpr Number gravity{0x20443C, 2000};
    constexpr f32 bounce = 0.2f;
    constexpr Text prop_barrier_name{0x20578C,
                                     "prop barrier"};  // volumes that are switched off when the prop gets away
    Mat4 root;
    // Node 0 of the current pose gives the position within the model; the frame's world matrix
    // then turns it into a point in the world.
    pose_object_get_node_matrix(object->models.pose, 0, root);
    const Mat4& world = scene_frame_world(object->frame);
    const Vec3 hands = transform(root.translation(), world);
    Flight& flight = flight_of(prop);
    moving_body_start(flight.body, {object->half_extents, hands, velocity, static_cast<f32>(gravity), bounce});
    // follow_body subtracts this again. With the frame at height 0 and the hands at 90, a body
    // that has risen to 150 puts the frame at 60, so the prop does not jump when it is let go.
    flight.offset = hands - world.translation();
    entity_volume_set_enabled(prop_barrier_name, false);
    hold_still(prop.second_resting_model);
}

void throw_ahead(Ptr<ActorRecord> object, PropStateRecord& prop) {
    constexpr f32 usual_speed = 800, rise = 400;
    constexpr Text prop_speed_property{0x20577C, "run speed"};  // number that its main motion reads
    const f32 speed = named_object_number(object, prop_speed_property, usual_speed);
    // Forward along the frame's third axis, plus a fixed rise. Under a gravity of 2000 a rise of
    // 400 lasts 0.2 seconds and gains 40 units of height.
    launch(object, prop, scene_frame_world(object->frame).axis(2) * speed + Vec3{0, rise, 0});
    enter(prop, PropStateRecord::flying);
}

constexpr f32 time_to_place = 0.6f;  // seconds

/// It reaches its place in an arc, whatever is in the way.
void throw_to_place(Ptr<ActorRecord> object, PropStateRecord& prop) {
    // Starts without speed, because the speed needed depends on the body's position, which is set
    // in here.
    launch(object, prop, {});
    MovingBody& body = flight_of(prop).body;
    body.velocity = (prop.set_down_place - body.position) * (1 / time_to_place);
    // Makes up for the fall on the way. With a gravity of 2000 and 0.6 seconds the fall is 360
    // units; the extra speed of 600 gains the same 360 in that time.
    body.velocity.y += body.gravity * time_to_place / 2;
    enter(prop, PropStateRecord::flying_to_place);
}

void follow_body(Ptr<ActorRecord> object, PropStateRecord& prop) {
    const Flight& flight = flight_of(prop);
    scene_frame_move(object->frame, flight.body.position - flight.offset);
}

/// Nobody brings it out again.
void vanish(Ptr<ActorRecord> object, PropStateRecord& prop, PropStateRecord::State state, u32 event) {
    // Callers pass lost or at_place, the two states that bring_out refuses. Clearing is_enabled
    // alone would make the prop free for use again.
    enter(prop, state);
    prop.is_enabled = false;
    event_post(event, *hero_actor, object.address);
    named_object_switch_off(object);
}

void sound_landing(Ptr<ActorRecord> object) {
    constexpr Text prop_companion_suffix{0x205770, " voice"};  // part of the prop's owner that gets a sound
    if (const Ptr<NamedObject> sound = named_object_find_part(object, prop_companion_suffix)) {
        object_sound_attach(sound.as<ObjectSound>());
    }
}

void fly(Ptr<ActorRecord> object, PropStateRecord& prop) {
    constexpr f32 reach = 1000;
    constexpr f32 longest_flight = 5;  // seconds; then it has left the world
    MovingBody& body = flight_of(prop).body;
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(body.position, reach, *colliders, object);
    moving_body_update(body, *colliders);
    follow_body(object, prop);
    // Lost either by time or by coming to rest inside one of the level's boxes; passing through a
    // box in flight does not count.
    if (prop.state_time > longest_flight || (!body.is_moving && level_box_list_contains(body.position))) {
        vanish(object, prop, PropStateRecord::lost, *thrown_thing_lost_event);
    } else if (!body.is_moving) {
        // From here the offset to the hands no longer applies: the frame goes to the underside of
        // the body. A centre at height 30 with a half height of 30 puts it at 0.
        scene_frame_move(object->frame, body.position - Vec3{0, body.half_extents.y, 0});
        scene_frame_skip_blend(object->frame);
        play(prop.second_resting_model, PlayMode::once, 0);
        sound_landing(object);
        enter(prop, PropStateRecord::landing);
    }
}

void fly_to_place(Ptr<ActorRecord> object, PropStateRecord& prop) {
    MovingBody& body = flight_of(prop).body;
    body.velocity.y -= body.gravity * *frame_duration;
    body.position += body.velocity * *frame_duration;
    follow_body(object, prop);
    // The clock ends this flight, not the distance, so it has to be the same time that
    // throw_to_place reckoned the speed with.
    if (prop.state_time >= time_to_place) {
        vanish(object, prop, PropStateRecord::at_place, *thrown_thing_arrived_event);
    }
}

/// One model can stand in several places behind each other.
void release_variants(PropStateRecord& prop) {
    Ptr<MultiPartModel> released;
    for (Ptr<MultiPartModel>& model : prop.variant_models) {
        // Looking at the slot before is enough, because choose_variants shares a model only
        // between neighbours. The slots are emptied as well, so a second call releases nothing.
        if (model && model != released) {
            multi_part_model_release(model);
        }
        released = std::exchange(model, nullptr);
    }
}

/// In its socket it does three other things every second.
void choose_variants(Ptr<ActorRecord> object, PropStateRecord& prop) {
    constexpr Ptr<char> names[] = {Text{0x2057B8, "variant 1"}, Text{0x2057AC, "variant 2"},
                                   Text{0x2057E4, "variant 3"}, Text{0x2057D4, "variant 4"}};
    Ptr<char> last_name;
    Ptr<MultiPartModel> last;
    for (Ptr<MultiPartModel>& model : prop.variant_models) {
        const Ptr<char> name = names[random_u32() % std::size(names)];
        // The names 1, 1, 3 cause two loads, the second slot sharing the first one's model; 2, 3,
        // 2 causes three. Old models must be released before this, as their pointers are
        // overwritten.
        last = model = name == last_name ? last : prop_object_load_model(object, name);
        last_name = name;
    }
    prop.step = 0;
    enter(prop, PropStateRecord::playing_variant);
}

/// It stands a little elsewhere in its socket, and turned otherwise.
void scatter(Ptr<ActorRecord> object, const PropStateRecord& prop) {
    constexpr f32 reach = 10;
    if (!prop.followed_object || !prop.followed_object->frame) {
        return;
    }
    const auto random = [] { return static_cast<f32>(random_f32() - 0.5); };
    const Vec3 direction = normalised(Vec3{random(), 0, random()});
    Mat4 place = scene_frame_world(prop.followed_object->frame);
    // Reckoned from the socket each time, not from the prop's last place, so the shifts do not add
    // up. The direction has length 1 and no height, so the prop stays level and 10 units off.
    place.translation() += direction * reach;
    place_face(place, direction);
    scene_frame_place(object->frame, place);
}

void play_variants(Ptr<ActorRecord> object, PropStateRecord& prop) {
    const auto& models = prop.variant_models;
    // The step is the number of variants started, so the running one is at step - 1. At step 0 the
    // resting loop may still run and must not be waited for.
    const bool is_animated = prop.step > 0 && models[prop.step - 1] && actor_is_animated(object);
    if (is_animated || std::ranges::any_of(models, model_is_loading)) {
        return;
    }
    if (prop.step < std::size(models)) {
        scatter(object, prop);
        // A variant without a model plays nothing and is passed over on the next call. After the
        // third one the step is 3 and the prop goes back to rest.
        play(models[prop.step++], PlayMode::once, blend);
    } else {
        play(prop.resting_model, PlayMode::loop, blend);
        enter(prop, PropStateRecord::resting);
    }
}

void act(Ptr<ActorRecord> object, PropStateRecord& prop) {
    constexpr f32 rest = 1;  // seconds
    prop.state_time += *frame_duration;
    const bool is_animated = actor_is_animated(object);
    // States without a case, such as can_be_taken_up, carried and lying, only gather time here and
    // wait for others to change them.
    switch (prop.state) {
        case PropStateRecord::coming_out:
            if (!is_animated) {
                play(prop.resting_model, PlayMode::loop, blend);
                enter(prop, PropStateRecord::can_be_taken_up);
            }
            break;
        case PropStateRecord::leaving_hands:
            if (!is_animated) {
                throw_ahead(object, prop);
            }
            break;
        case PropStateRecord::flying:
            fly(object, prop);
            break;
        case PropStateRecord::landing:
        case PropStateRecord::slipped_away:
            if (!is_animated) {
                play(prop.resting_model, PlayMode::once, blend);
                enter(prop, PropStateRecord::lying);
            }
            break;
        case PropStateRecord::leaving_for_place:
            if (!is_animated) {
                throw_to_place(object, prop);
            }
            break;
        case PropStateRecord::flying_to_place:
            fly_to_place(object, prop);
            break;
        case PropStateRecord::resting:
            // The variants of the last round stay loaded during this rest, while the resting loop
            // fades in after them.
            if (prop.state_time > rest) {
                release_variants(prop);
                enter(prop, PropStateRecord::choosing_variant);
            }
            break;
        case PropStateRecord::choosing_variant:
            choose_variants(object, prop);
            break;
        case PropStateRecord::playing_variant:
            play_variants(object, prop);
            break;
    }
}

void update(Ptr<ActorRecord> object) {
    const auto prop = object->controller.as<PropStateRecord>();
    if (!prop) {
        return;
    }
    if (!prop->is_prepared) {
        prop_object_prepare(object, prop);
    }
    // Preparation above does not wait for this: it happens on the first call, even while the prop
    // is hidden or still loading.
    if (prop_object_is_ready(object, prop) && prop->is_enabled) {
        act(object, *prop);
    }
    // Depends on the frame alone, so a visible prop is registered even when its states do not run.
    if (!object->frame->is(SceneFrame::hidden)) {
        hero_contact_registry_add(object);
    }
}
GUEST_SUBSTITUTE(sub_0007AE80, update);

}  // namespace

}  // namespace title
