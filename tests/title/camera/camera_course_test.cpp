// The camera as the player sees it, while the hero walks through a building of narrow corners and slopes.
#include <string_view>

#include "support/hero_course.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/level_files/level_object_loader.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"

using namespace title;

namespace {

// Builds a small maze from a plan of text and lets the hero walk it while the camera follows.
// walk_to() turns a place into a push of the stick relative to the view, step() advances the game
// by one frame, and look_at_camera() checks after each step that the eye is in the open, above
// ground, near the hero and free of jumps and shakes. The checks compare with the step before, so
// eye_ and last_move_ have to be set before the first step of a walk.
class CameraCourseTest : public HeroCourseTest {
  protected:
    /// Walls and halls from above, in cells; letters mark the hero's way.
    static constexpr std::string_view plan[] = {
        "###########", "#b.c#f...g#", "#.#.#.###.#", "#.#.#.#i.h#", "#.#d.e#.###",
        "#.#####j.k#", "#a......#.#", "#########l#", "###########",
    };
    // The ground is level up to z = 480, climbs by 0.4 for each unit and stays at 144 from z = 840
    // on.
    static constexpr f32 cell = 240, wall_height = 500;
    static constexpr int rows = std::size(plan), columns = 11;

    // The indices are not checked. The outer ring of the plan is wall, and build_halls() asks for
    // the neighbours of open cells only, so they stay within the plan.
    static bool is_wall(int column, int row) { return plan[row][column] == '#'; }
    /// Of the ground, which rises in the middle.
    static f32 height(f32 z) { return std::clamp((z - 2 * cell) * 0.4f, 0.0f, 0.6f * cell); }

    void SetUp() override {
        HeroCourseTest::SetUp();
        // The node types have to be registered before the view camera is created from one of them.
        node_type_start_module();
        camera_node_register_type();
        *view_camera = camera_node_create(GuestText("view"));
        *root_object = heap_new<NamedObject>();
        room->is_active = true;
        *frame_stamp = 1;
        *camera_swing_control = PadControl::right_stick_x;
        *camera_zoom_control = PadControl::right_stick_y;
        *camera_centre_control = PadControl::right_stick;
        *look_start_control = *look_hold_control = PadControl::left_trigger;
        hero->volume.centre = {0, half_height, 0};
        build_halls();
    }

    void build_halls() {
        std::vector<std::array<Vec3, 4>> sides;
        // The points run up at the first end and down at the second, so the order of the ends
        // decides which way the wall faces. The calls below choose it so that each wall faces into
        // its open cell.
        const auto add_wall = [&](f32 ax, f32 az, f32 bx, f32 bz) {
            sides.push_back({{{ax, -100, az}, {ax, wall_height, az}, {bx, wall_height, bz}, {bx, -100, bz}}});
        };
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column) {
                if (is_wall(column, row)) {
                    continue;
                }
                const f32 x = static_cast<f32>(column) * cell, z = static_cast<f32>(row) * cell;
                const f32 end_x = x + cell, end_z = z + cell, middle = z + cell / 2;
                // The slope ends at z = 840, which is the middle of a cell. With each floor cut
                // into two halves, its bends fall on edges and every piece is flat.
                for (const auto& [from, to] : {std::pair{z, middle}, std::pair{middle, end_z}}) {
                    const f32 low = height(from), high = height(to);
                    sides.push_back({{{x, low, from}, {x, high, to}, {end_x, high, to}, {end_x, low, from}}});
                }
                // Walls are made only where open ground meets a wall cell, so none stand between
                // two open cells.
                if (is_wall(column, row + 1)) {
                    add_wall(x, end_z, end_x, end_z);
                }
                if (is_wall(column, row - 1)) {
                    add_wall(end_x, z, x, z);
                }
                if (is_wall(column + 1, row)) {
                    add_wall(end_x, end_z, end_x, z);
                }
                if (is_wall(column - 1, row)) {
                    add_wall(x, z, x, end_z);
                }
            }
        }
        build(sides);
    }

    static Vec3 place_of_letter(char letter) {
        for (int row = 0; row < rows; ++row) {
            if (const auto column = plan[row].find(letter); column != plan[row].npos) {
                // The centre of the cell, on the ground: 'a' in column 1 of row 6 gives x = 360, z
                // = 1560 and a height of 144. A letter that is not in the plan gives the origin.
                const f32 z = (static_cast<f32>(row) + 0.5f) * cell;
                return {(static_cast<f32>(column) + 0.5f) * cell, height(z), z};
            }
        }
        return {};
    }

    /// Pushes the stick so that he goes to a place, as the player sees it. False when he is there.
    bool walk_to(const Vec3& place) {
        const Vec3 way = place - place_of(hero->frame);
        const Vec3& view = scene_frame_world((*view_camera).as<SceneFrame>()).axis(2);
        const Vec2 ahead{view.x, view.z};
        // Dividing by both lengths gives the push a length of 1 in any direction, so the hero goes
        // at full tilt however near the place is. The forward part is the way along the view, the
        // sideways part the way across it.
        const auto share = static_cast<f32>(1 / length(ahead) / length(Vec2{way.x, way.z}));
        push_stick((way.x * ahead.y - way.z * ahead.x) * share, (way.x * ahead.x + way.z * ahead.y) * share);
        return length(Vec2{way.x, way.z}) > 20;
    }

    /// One step of the game. However many pictures show it, the camera only moves with the steps.
    void step() {
        ++*frame_stamp;
        *game_clock += 1.0f / 60;
        hero_update(hero);
        camera_manager_update();
        const Vec3 place = camera_position->xyz();
        // Zero to two extra pictures, by turns. Showing them must leave the camera exactly where
        // the step has put it.
        for (u32 picture = 0; picture < *frame_stamp % 3; ++picture) {
            camera_manager_take_over();
        }
        ASSERT_EQ(distance(camera_position->xyz(), place), 0);
        look_at_camera();
    }

    void look_at_camera() {
        const Vec3 eye = place_of((*view_camera).as<SceneFrame>()), move = eye - eye_;
        // Dividing by the cell size and cutting off the fraction gives the column and row in the
        // plan. The halls lie at positive coordinates, so cutting off rounds the right way.
        ASSERT_FALSE(is_wall(static_cast<int>(eye.x / cell), static_cast<int>(eye.z / cell))) << eye.x << " " << eye.z;
        ASSERT_GT(eye.y, height(eye.z));
        ASSERT_LT(distance(eye, place_of(hero->frame)), 1000) << "stays behind";
        ASSERT_LT(length(move), 70) << "jumps to " << eye.x << " " << eye.y << " " << eye.z;

        // To and fro three times within a moment is a shake.
        constexpr int moment = 12;
        // The product is negative when the camera moves against its last move. The margin of 1
        // lets tiny movements pass.
        const bool turns_back = dot(move, last_move_) < -1;
        // The count grows with each turn back and is forgotten once more than 12 steps have passed
        // since the last one. A third turn with shorter gaps fails.
        turns_ = turns_back ? turns_ + 1 : steps_ - last_turn_ > moment ? 0 : turns_;
        last_turn_ = turns_back ? steps_ : last_turn_;
        ASSERT_LT(turns_, 3) << "shakes at " << eye.x << " " << eye.y << " " << eye.z;
        ++steps_;
        eye_ = eye;
        last_move_ = move;
    }

    void start_at(char letter);
    void walk_through_halls();

    Vec3 eye_{}, last_move_{};
    int steps_ = 0, last_turn_ = 0, turns_ = 0;
};

/// Whatever distances the image has.
TEST_F(CameraCourseTest, FollowsCalmlyThroughNarrowHalls) {
    const struct {
        f32 farthest, nearest, radius;
    } cases[] = {{900, 300, 15}, {900, 300, 25}, {600, 500, 10}, {750, 150, 15}, {1100, 400, 15}};
    for (const auto& [farthest, nearest, radius] : cases) {
        SCOPED_TRACE(testing::Message() << farthest << " " << nearest << " " << radius);
        *Ptr<f32>{0x1FABD4} = farthest;
        *Ptr<f32>{0x1FAB38} = nearest;
        *Ptr<f32>{0x1FABB4} = radius;
        walk_through_halls();
        // A failed ASSERT only leaves the function it stands in, so the failure is passed on by
        // hand at each level to stop at the first bad case.
        ASSERT_FALSE(HasFatalFailure());
    }
}

// The hero is placed before the camera starts, because the camera takes its first position from
// him. The stick is centred first, so that a push left over from an earlier walk does not move
// him.
void CameraCourseTest::start_at(char letter) {
    push_stick(0, 0);
    Mat4 start = identity;
    start.translation() = place_of_letter(letter);
    scene_frame_place(hero->frame, start);
    controller->state = HeroState::start_on_foot;
    camera_manager_start();
    follow_camera_place();
    camera_manager_update();
}

void CameraCourseTest::walk_through_halls() {
    start_at('a');
    // Without this the first move would be measured from the end of the previous walk and count as
    // a jump. A last move of zero keeps the first step from counting as a turn back.
    eye_ = place_of((*view_camera).as<SceneFrame>());
    last_move_ = {};

    // The way leads to the dead end at 'l' and back again, so the narrow part is passed in both
    // directions.
    for (const char letter : std::string_view("bcdefghijklkjihg")) {
        // The push is worked out anew before each step, because the camera turns along the way and
        // the stick is relative to it.
        for (int frames = 0; walk_to(place_of_letter(letter)); ++frames) {
            ASSERT_LT(frames, 600) << letter;
            step();
            ASSERT_FALSE(HasFatalFailure()) << "on the way to " << letter;
        }
        push_stick(0, 0);
        Vec3 rest{};
        for (int frame = 0; frame < 600; ++frame) {
            // Remembers the eye after 540 of the 600 steps. Over the last 60, a second of game
            // time, it may end up less than 1 away.
            rest = frame == 540 ? eye_ : rest;
            step();
            ASSERT_FALSE(HasFatalFailure()) << "standing at " << letter;
        }
        EXPECT_LT(distance(eye_, rest), 1) << "does not come to rest at " << letter;
    }
}

TEST_F(CameraCourseTest, DoesNotTurnRoundAboveAHeroWhoComesTowardsIt) {
    const auto side = [] { return scene_frame_world((*view_camera).as<SceneFrame>()).axis(0); };
    for (const char letter : std::string_view("abcdefghijkl")) {
        for (const f32 aside : {-0.5f, 0.0f, 0.5f}) {
            // The loop below leaves the swing control pushed, and the camera should start each run
            // without it.
            pad_control(camera_swing_control).value = 0;
            start_at(letter);
            // The backward push sends the hero towards the camera. With 0.5 to the side its length
            // is about 0.99, so it stays within the range of the stick.
            push_stick(aside, -0.85f);
            for (int i = 0; i < 300; ++i) {
                pad_control(camera_swing_control).value = 0.25f;
                const Vec3 before = side();
                // The frame is advanced here without step(), so the checks for walls, distance and
                // shaking do not apply to this test.
                ++*frame_stamp;
                *game_clock += 1.0f / 60;
                hero_update(hero);
                camera_manager_update();
                ASSERT_GT(dot(before, side()), 0.5) << "at " << letter << " in step " << i;
            }
        }
    }
}

}  // namespace
