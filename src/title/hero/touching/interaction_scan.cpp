// What the hero could do with the things around him. The game runs its own code for this; other titles get ours.
#include "title/hero/touching/interaction_scan.h"

#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/hero/carrying/object_lift.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/controller.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/touching/push_placement.h"
#include "title/hero/touching/usable_places.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Controller = Ptr<HeroController>;
using Object = Ptr<NamedObject>;

/// Keeps what a test finds. Without success the offer stays as it is.
template <class Offer, class Test>
bool keep(Offer& offer, Test test) {
    // The test writes into a local offer, so a failed one cannot leave a half-filled result
    // behind. If several objects pass, the one scanned last replaces the others.
    Offer found{};
    if (!test(found)) {
        return false;
    }
    offer = found;
    return true;
}

void try_push(Hero hero, Controller controller, Object object, Ptr<SceneFrame> frame) {
    // The frame can be null, because scan() hands on entries that have only an owner. The negated
    // comparison also turns away a value that is not a number.
    if (!frame || !(named_object_number(object, pushable_property, 0) > 0.5f)) {
        return;
    }
    Vec3 first_hit, normal, second_hit;
    // The surface search supplies the two hits and the normal that the placement test needs, so
    // the test runs only when a surface was found.
    if (hero_push_placement_find_surface(hero, frame, first_hit, normal, second_hit)) {
        keep(controller->push_offer, [&](ObjectPushPlacement& found) {
            return hero_push_placement_test(hero, controller, object, frame, first_hit, normal, second_hit, found);
        });
    }
}

template <auto& test, auto offer>
void try_object(Hero hero, Controller controller, Object object, Ptr<SceneFrame>) {
    // Test and offer are template arguments, which gives each instance the plain signature of Try
    // and lets it stand in the table.
    keep((*controller).*offer, [&](auto& found) { return test(hero, controller, object, found); });
}

/// An object fills one of his two vessels, if that is empty.
void try_reward(Hero hero, Controller controller, Object object, Ptr<SceneFrame> frame) {
    constexpr Text type_property{0x204FF4, "type"};
    constexpr Number tolerance{0x1FAC38, 0.1};
    // The scale runs so that 1 means empty. With the tolerance of 0.1, a fill of 0.95 is accepted
    // and one of 0.8 is not.
    constexpr f32 empty = 1;
    const Ptr<char> type = named_object_text(object, type_property);
    const auto can_fill = [&](Ptr<char> filling_type, Ptr<f32> fill) {
        // The null checks come first: without a type or a fill value to read, the vessel cannot be
        // filled. The type must also be the one that belongs to this vessel.
        return type && fill && text_equals(type, filling_type) && std::fabs(*fill - empty) < tolerance;
    };
    // One fitting vessel is enough, and the reward test is the same for both.
    if (can_fill(second_vessel_filler_type, controller->second_vessel_fill) ||
        can_fill(first_vessel_filler_type, controller->first_vessel_fill)) {
        try_object<hero_interaction_test_reward, &HeroController::reward_offer>(hero, controller, object, frame);
    }
}

void try_lift(Hero hero, Controller controller, Object object, Ptr<SceneFrame>) {
    if (keep(controller->lift_offer, [&](LiftRequest& found) { return hero_object_lift_test(hero, object, found); })) {
        // Set only on success, and never cleared in this scan, so one object that fails does not
        // undo the offer of another.
        controller->has_lift_offer = true;
    }
}

void try_lift_of_item(Hero hero, Controller controller, Object object, Ptr<SceneFrame> frame) {
    constexpr u16 lifted_item = 44;
    // The item number is read as part of a TurningObject, so the tables must send only classes
    // with that layout here.
    if (object.as<TurningObject>()->item == lifted_item) {
        try_lift(hero, controller, object, frame);
    }
}

void try_nothing(Hero, Controller, Object, Ptr<SceneFrame>) {}

using Try = void (*)(Hero, Controller, Object, Ptr<SceneFrame>);
// One entry for each of the eight branches. The lookup goes by place, so the order has to fit the
// game's jump table.
constexpr Try tries[] = {
    try_push,
    try_object<hero_interaction_test_action_object, &HeroController::carry_offer>,
    try_reward,
    try_object<hero_interaction_test_held_object, &HeroController::held_object_offer>,
    try_object<hero_interaction_test_pickup_card, &HeroController::card_offer>,
    try_lift,
    try_lift_of_item,
    try_nothing,
};

/// Jump table: the branches of object classes, by class from 4 on, and for each branch the place of its code.
constexpr Ptr<const u32> interaction_scan_entries{0x83900};  // 8
// One byte for each class from 4 to 110, which makes 110 - 4 + 1 = 107. Unlike a pointer set back
// in advance, this one is indexed with the class number less 4.
constexpr Ptr<const u8> interaction_scan_cases{0x83920};     // 107

void scan_object(Hero hero, Controller controller, Object object, Ptr<SceneFrame> frame) {
    constexpr u32 first_class = 4, last_class = 110;
    const u32 number = object->class_number;
    // Must come before the subtraction below: the numbers are unsigned, so class 3 would wrap
    // round to a huge index.
    if (number < first_class || number > last_class) {
        return;
    }
    if (const Try* found = find_ranked(tries, interaction_scan_entries, interaction_scan_cases[number - first_class])) {
        (*found)(hero, controller, object, frame);
    }
}

/// Calls an action with the number of each place in a list that is made of this frame.
template <class Action>
void for_each_place(Ptr<Ptr<RoomInstance>> list, Ptr<u8> count, Ptr<SceneFrame> frame, Action action) {
    for (u8 i = 0; i < *count; ++i) {
        // Empty places are skipped. The search does not stop at a match, so a frame that stands in
        // the list several times is tried with each number.
        if (list[i] && list[i]->frame == frame) {
            action(i);
        }
    }
}

void scan_places(Hero hero, Controller controller, Ptr<SceneFrame> frame) {
    for_each_place(ride_courses, ride_course_count, frame, [&](u8) {
        keep(controller->travel_offer, [&](TravelPose& found) {
            // The pose on top is tried only when there is none beside.
            return hero_vertical_travel_pose_beside(hero, controller, frame, found) ||
                   hero_vertical_travel_pose_on_top(hero, controller, frame, found);
        });
    });
    // The number of the place goes along, since the tests for sliding and searching take it
    // besides the frame.
    for_each_place(sliding_places, sliding_place_count, frame, [&](u8 index) {
        keep(controller->slide_offer, [&](SlideCandidate& found) {
            return hero_interaction_test_slide_object(hero, controller, frame, index, found);
        });
    });
    for_each_place(search_places, search_place_count, frame, [&](u8 index) {
        keep(controller->search_offer, [&](SearchCandidate& found) {
            return hero_interaction_test_pickup_search(hero, controller, frame, index, found);
        });
    });
}

}  // namespace

static void scan(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // Reads the colliders already gathered in the controller and gathers none itself, so the
    // offers are only as fresh as that buffer.
    const GatherBuffer& near = controller->colliders;
    for (const GatherEntry& entry : std::span(near.entries, near.count)) {
        // Owner and frame are looked at separately: a frame without an owner can still be a place
        // to ride, slide or search, and an entry with both can yield offers of both kinds.
        if (entry.owner) {
            scan_object(hero, controller, entry.owner, entry.frame);
        }
        if (entry.frame) {
            scan_places(hero, controller, entry.frame);
        }
    }
}
GUEST_SUBSTITUTE(sub_000834C0, scan);

}  // namespace title
