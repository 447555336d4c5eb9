// A hero on ground of triangles, which he can walk with the stick.
#pragma once

#include <vector>

#include "support/hero_test.h"
#include "title/collision/collision_tree_build.h"
#include "title/files/resource_cache.h"
#include "title/hero/animations.h"
#include "title/hero/body_size.h"
#include "title/hero/controller_setup.h"
#include "title/hero/update.h"
#include "title/hero/walking/locomotion.h"
#include "title/input/active_pad.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/hero_state.h"

// Builds ground out of rectangles, complete with collision trees, and sets a hero on it so that a
// test can steer him with the stick. SetUp takes HeroTest's room and hero and adds the
// controller's strides and thresholds, the limits of the ground and the hero's size. A test then
// passes rectangles from floor and wall to build, calls put_hero and push_stick, and reads the
// outcome from feet. Every part that build makes goes into the same room->instances array, so the
// parts of one test add up.
class HeroCourseTest : public HeroTest {
  protected:
    static constexpr f32 half_height = 90, half_width = 30;

    void SetUp() override {
        using namespace title;
        HeroTest::SetUp();
        // The single neighbour is the room itself, so going through this list leads to no other
        // room.
        room->neighbours[0] = {room, 0};
        room->neighbour_count = 1;
        // Holds the parts that build appends, which allows a test 20 calls of it.
        room->instances = heap_new<RoomInstance>(most_parts);
        *hero_models_room = room->frame;
        *drain_time = -1;
        *cast_control = PadControl::right_trigger;
        *steepest_ground = 0.8f;  // radians
        *step_share = 0.1f;
        *upright_half_extents = {half_width, half_height, half_width};
        const f32 strides[] = {10, 6, 3};  // of running, walking and walking slowly
        std::ranges::copy(strides, controller->gait_strides);
        controller->stance_strides[0] = 5;
        controller->gait_thresholds[0] = 0.4f;
        controller->gait_thresholds[1] = 0.8f;
        play_all();
        // Brings back the model that HeroTest::SetUp ended with, since play_all ends on the last
        // slot.
        show(hero_models[0].model);
    }

    /// Adds a part of the room: corners of level or upright rectangles, each once around as seen from outside.
    Ptr<title::ModelInstance> build(const std::vector<std::array<Vec3, 4>>& sides, u16 surface = 0) {
        using namespace title;
        // Rectangles share no corners: three sides make 12 vertices and 6 triangles. The second
        // side starts at first = 4 and becomes the triangles 4, 5, 6 and 4, 6, 7, which keep the
        // turning direction of the rectangle.
        const auto count = static_cast<u32>(sides.size());
        const auto corners = heap_new<CollisionSourceVertex>(4 * count);
        const auto triangles = heap_new<CollisionTriangle>(2 * count);
        u16 first = 0;
        u32 next = 0;
        for (const std::array<Vec3, 4>& side : sides) {
            for (u16 i = 0; i < 4; ++i) {
                corners[first + i].position = side[i];
            }
            const auto corner = [&](int i) { return static_cast<u16>(first + i); };
            triangles[next++] = {{corner(0), corner(1), corner(2)}, surface};
            triangles[next++] = {{corner(0), corner(2), corner(3)}, surface};
            first += 4;
        }
        const auto part = heap_new<ModelInstance>();
        part->type = *model_node_type;
        part->name = make_text("ground");
        part->worlds[0] = part->worlds[1] = identity;
        // The record is marked as loaded and given its data by hand, so the ground needs no model
        // file.
        part->file = heap_new<ResourceRecord>();
        part->file->state = ResourceRecord::loaded;
        const auto model = heap_new<ModelResource>();
        model->collision = collision_tree_build(2 * count, triangles, 4 * count, corners);
        part->file->data = model;
        scene_frame_attach(room->frame, part, 0);
        room->instances[room->instance_count].frame = part;
        room->instances[room->instance_count++].radius = 10000;
        return part;
    }

    /// A level or sloping floor between two places of the way, which leads along +z.
    static std::array<Vec3, 4> floor(f32 from, f32 from_height, f32 to, f32 to_height, f32 width = 1000) {
        // The width goes to both sides, so 1000 makes a floor 2000 wide. The corners turn so that
        // the floor faces up. A floor from 0 at height 0 to 100 at height 50 slopes by about 0.46
        // radians, against the 0.8 in steepest_ground.
        return {
            {{-width, from_height, from}, {-width, to_height, to}, {width, to_height, to}, {width, from_height, from}}};
    }
    /// An upright wall across the way, which faces whoever comes along it.
    static std::array<Vec3, 4> wall(f32 at, f32 low, f32 high, f32 width = 1000) {
        return {{{-width, low, at}, {-width, high, at}, {width, high, at}, {width, low, at}}};
    }

    // The frame sits at the hero's middle: feet at height 0 put it at 90, and feet() subtracts the
    // same 90. Clearing the walking state keeps anything from an earlier place out of the new
    // start.
    void put_hero(const Vec3& feet) {
        Mat4 place = identity;
        place.translation() = feet + Vec3{0, half_height, 0};
        title::scene_frame_place(hero->frame, place);
        controller->scratch<title::HeroLocomotionState>() = {};
        controller->state = title::HeroState::start_on_foot;
    }
    Vec3 feet() const { return place_of(hero->frame) - Vec3{0, half_height, 0}; }

    // The values stay until the next call, so a test lets go of the stick with zeros.
    void push_stick(f32 x, f32 z) {
        title::pad_control(title::move_horizontal_control).value = x;
        title::pad_control(title::move_vertical_control).value = z;
    }

    static void set_rate(f32 frames_in_a_second) {
        const_cast<f32&>(*title::frame_duration.get()) = 1 / frames_in_a_second;
    }

  private:
    static constexpr u32 most_parts = 20;
};
