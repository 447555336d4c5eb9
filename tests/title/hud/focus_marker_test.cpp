// The marker over the hero's target, and when he loses it.
#include "title/hud/focus_marker.h"

#include "app/settings.h"
#include "support/drawing_test.h"
#include "title/actors/actor_record.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/hud/focus_target.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/object_type_file.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_machine.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

class FocusMarkerTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        node_type_start_module();
        camera_node_register_type();
        *view_camera = camera_node_create(GuestText("view"));
        frame_clock_set_fraction(1);  // things are where their last tick has put them
        camera_node_set_scale(*view_camera, 1.5f, 2);
        // The camera stands 100 before the origin, where the hero is. A target moved sideways by
        // 20 is thus off the middle by 20 / 100 = 0.2, the factor in the expected places.
        scene_frame_move(view_camera->as<SceneFrame>(), {0, 0, -100});
        *hero_actor = heap_new<ActorRecord>();
        (*hero_actor)->frame = create_frame();
        room_create((*hero_actor)->frame);

        target = heap_new<NamedObject>();
        target->name = Ptr<char>{focus_marker_picture_name};
        target->definition = heap_new<ObjectTypeDef>();
        target->definition->file_name = target->name;
        target->frame = create_frame();
        // The target hangs from the hero's frame, which has a room of its own, so a place given to
        // draw() is relative to the hero.
        scene_frame_attach((*hero_actor)->frame, target->frame, 0);
        *focus_marker_texture = heap_new<TextureRecord>();
        *active_pad = heap_new<InputDevice>();
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
    }

    static Ptr<SceneFrame> create_frame() {
        return scene_frame_create(GuestText("frame"), *plain_node_type, sizeof(SceneFrame));
    }

    /// The middle of the marker when the target is at a place; -1, -1: none.
    Vec2 draw(const Vec3& place) {
        // Everything that an earlier call may have changed is set again: a lost target clears
        // focus_object, and old vertices would look like a marker. A test can therefore call this
        // many times.
        scene_frame_move(target->frame, place);
        *focus_object = target;
        *focus_marker_node = -1;
        renderer->vertices.clear();
        focus_marker_update();
        if (renderer->vertices.empty()) {
            return {-1, -1};
        }
        // Vertices 0 and 2 are opposite corners of the marker, so their mean is its middle however
        // far it has turned.
        const Vec3 middle = (renderer->vertices[0].position + renderer->vertices[2].position) * 0.5f;
        return {middle.x, middle.y};
    }

    Ptr<NamedObject> target;
};

TEST_F(FocusMarkerTest, StandsOverTheTarget) {
    EXPECT_NEAR(draw({0, 0, 0}).x, 320, 0.01);
    // Half the width times the scale times the offset: 320 * 1.5 * 0.2 = 96, so x is 416. Upwards
    // it is 240 * 2 * 0.2 = 96 as well, taken from 240 because y grows downwards on the screen.
    EXPECT_NEAR(draw({20, 0, 0}).x, 320 + 320 * 1.5 * 0.2, 0.01);
    EXPECT_NEAR(draw({0, 20, 0}).y, 240 - 240 * 2 * 0.2, 0.01);
    EXPECT_TRUE(*focus_object);

    app::set_boot_aspect(app::Aspect16To9);
    // The scale is set again under the wide aspect. The same target is then only 96 * 3 / 4 = 72
    // off the middle, at 392. The aspect goes back to 4:3 before the check, as it is a setting
    // outside the fixture.
    camera_node_set_scale(*view_camera, 1.5f, 2);
    const f32 wide_place = draw({20, 0, 0}).x;
    app::set_boot_aspect(app::Aspect4To3);
    EXPECT_NEAR(wide_place, 320 + 320 * 1.5 * 0.2 * 3 / 4, 0.01) << "also where only a wide picture reaches";
    EXPECT_FALSE(renderer->draws.back().state.targets->keeps_shape);
}

TEST_F(FocusMarkerTest, TurnsAsFastHoweverFastPicturesFollow) {
    *focus_marker_angle = 350;
    // Eight pictures of 1/240 s make 1/30 s, in which the angle goes 20 degrees on, from 350 past
    // 360 to 10. One picture of 1/30 s must add the same 20.
    for (int picture = 0; picture < 8; ++picture) {
        *effect_frame_time = 1.0f / 240;
        draw({0, 0, 0});
    }
    EXPECT_NEAR(*focus_marker_angle, 10, 0.1);
    *effect_frame_time = 1.0f / 30;
    draw({0, 0, 0});
    EXPECT_NEAR(*focus_marker_angle, 30, 0.1);
}

TEST_F(FocusMarkerTest, ScriptsHearOfAMarkedTarget) {
    *focus_marker_event = 9;
    // The binding waits for the event number in focus_marker_event, 9, on this very target, and
    // belongs to the first level slot, whose pending events are counted below.
    const auto binding = heap_new<EventBinding>();
    *binding = {
        .is_active = true, .type = 9, .target = target, .script = heap_new<ScriptProgram>(), .group = level_slots};
    const auto bindings = level_slots[0].bindings = heap_new<Ptr<EventBinding>>();
    *bindings = binding;
    level_slots[0].binding_count = 1;
    level_slots[0].pending_events = heap_new<PendingEvent>(2);
    *level_slot_count = 1;
    draw({500, 0, 0});
    EXPECT_EQ(level_slots[0].pending_count, 0u) << "out of sight";
    draw({0, 0, 0});
    EXPECT_EQ(level_slots[0].pending_count, 1u);
}

TEST_F(FocusMarkerTest, TheTargetIsLostOutOfSightOrWhenItIsLetGo) {
    EXPECT_EQ(draw({500, 0, 0}).x, -1);
    EXPECT_FALSE(*focus_object);
    // The camera is at -100, so -200 lies 100 behind it, though straight on its axis.
    EXPECT_EQ(draw({0, 0, -200}).x, -1) << "behind the player";
    EXPECT_FALSE(*focus_object);

    InputControl& cast = (*active_pad)->controls[*cast_control];
    // draw() aims at the target again each time, so only the control and the clock differ. Let go
    // after 10, the target is still held at 10.4 and lost at 10.6.
    cast.value = 1;
    *game_clock = 10;
    EXPECT_NE(draw({0, 0, 0}).x, -1);
    cast.value = 0;
    *game_clock = 10.4f;
    EXPECT_NE(draw({0, 0, 0}).x, -1);
    *game_clock = 10.6f;
    EXPECT_EQ(draw({0, 0, 0}).x, -1);
    EXPECT_FALSE(*focus_object);
}

}  // namespace
