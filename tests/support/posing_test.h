// A test with skeletons and animations, which it writes as text files.
#pragma once

#include <random>
#include <sstream>

#include "support/disc_test.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_system.h"
#include "title/scene/typed_object.h"
#include "title/system/frame_clock.h"

/// A bone as a test describes it.
struct Bone {
    std::string name, parent;
    // Must be a turn and a move without scaling, since write_skeleton gets the inverse from
    // rigid_inverse.
    Mat4 rest = identity;
};

class PosingTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        // Waits for the loader thread, for up to 10,000 rounds of a millisecond or more, before
        // the model system starts.
        start_resource_cache();
        title::typed_object_reset_types();
        title::model_system_start_posing(50);
        *title::frame_clock_seconds = 1;
        *title::frame_stamp = 1;
    }

    static std::string numbers_of(const Mat4& matrix) {
        std::ostringstream out;
        // Nine significant digits are enough to bring every f32 back exactly, so writing and
        // reading add no error of their own.
        out.precision(9);
        for (int i = 0; i < 16; ++i) {
            // Goes through the matrix as 16 numbers in a row, so rows and their elements must lie
            // next to each other without gaps.
            out << (i ? ", " : "") << (&matrix.rows[0].x)[i];
        }
        return out.str();
    }

    void write_skeleton(const std::string& file_name, const std::vector<Bone>& bones) {
        std::string text = "Skeleton\r\n{\r\nBones(" + std::to_string(bones.size()) + ")\r\n";
        for (const auto& [name, parent, rest] : bones) {
            text += "Bone\r\n{\r\nName(" + name + ")\r\nParent(" + parent + ")\r\nRest(" + numbers_of(rest) +
                    ")\r\nInverse(" + numbers_of(rigid_inverse(rest)) + ")\r\n}\r\n";
        }
        write(file_name, text + "}\r\n");
    }

    /// The keys of each bone, which has no track when there are none.
    void write_animation(const std::string& file_name, const std::vector<std::vector<Mat4>>& bones) {
        // The file states the length of the longest track: bones with 3, 0 and 1 keys give
        // Keys(3), and the second one gets None() instead of keys. Bones are written without
        // names, so their order has to be that of the skeleton.
        std::size_t key_count = 0;
        for (const auto& keys : bones) {
            key_count = std::max(key_count, keys.size());
        }
        std::string text = "Animation\r\n{\r\nKeys(" + std::to_string(key_count) + ")\r\n";
        for (const auto& keys : bones) {
            text += std::string("Bone\r\n{\r\n") + (keys.empty() ? "None()\r\n" : "");
            for (std::size_t key = 0; key < keys.size(); ++key) {
                // The key's index comes before its 16 numbers, so the keys of a track lie at 0, 1,
                // 2 and so on.
                text += "Key\r\n{\r\nPlace(" + std::to_string(key) + ", " + numbers_of(keys[key]) + ")\r\n}\r\n";
            }
            text += "}\r\n";
        }
        write(file_name, text + "}\r\n");
    }

    /// A turn and a move, both not too large.
    Mat4 random_place() {
        std::uniform_real_distribution<f32> number(-1, 1);
        Mat4 place = identity;
        title::mat4_set_euler_angles(place, number(random), number(random), number(random));
        // The move is set after the turn, so it holds whatever the turn's builder writes to the
        // matrix. The result has no scaling and can serve as the rest of a Bone.
        place.translation() = {number(random), number(random), number(random)};
        return place;
    }

    Ptr<title::PoseAnimation> play(Ptr<title::PoseObject> pose, const std::string& file_name, f32 frame,
                                   f32 fade_time = 0) {
        // Loads at once, because the next two calls already work on the animation.
        const auto animation = title::pose_animation_create(pose, GuestText(file_name), title::ModelLoading::now);
        title::anim_play_record_start(animation, title::PlayMode::once, 0, 0xFFFF, 1, fade_time);
        title::anim_play_record_set_frame(animation, frame);
        return animation;
    }

    // The greatest distance between two matching elements, so a single bound in a test covers all
    // 16. Equal matrices give 0.
    static f32 difference(const Mat4& a, const Mat4& b) {
        f32 greatest = 0;
        for (int i = 0; i < 16; ++i) {
            greatest = std::max(greatest, std::fabs((&a.rows[0].x)[i] - (&b.rows[0].x)[i]));
        }
        return greatest;
    }

    // The fixed seed gives the same numbers in each run, and each test starts from it anew because
    // it gets its own fixture object.
    std::mt19937 random{1};
};
