// Skeletons: their files, where their bones stand while animations play, and what hangs on them.
#include "support/posing_test.h"

#include "title/files/data_file_buffer.h"
#include "title/files/resource_loader.h"
#include "title/models/animation/animation_file.h"
#include "title/models/animation/node_attachment.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/pose_blend.h"
#include "title/models/animation/track_player.h"
#include "title/models/animation/transform_track.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

// The count is of elements, not bytes: the size of T is multiplied in. A count of zero gives an
// empty item, which is how absent scale indices enter a compiled file below.
template <class T>
std::string bytes_of(Ptr<T> data, u64 count = 1) {
    return {data.template as<char>().get(), count * sizeof(T)};
}

TEST_F(PosingTest, BonesFollowTheirParents) {
    // Digits in `order` are bone indices in the sequence in which they can be worked out, parents
    // first. For "c-b", bone a hangs on c, b on nothing and c on b, so the order is b, c, a,
    // written "120". In the ring "bca" the link of c back to a is dropped, so c becomes the root
    // and the order is "210".
    const struct {
        const char *parents, *order;
        std::vector<s32> links;
    } cases[] = {
        {"c-b", "120", {2, -1, 1}},  // b has no parent, c hangs on b, a on c
        {"---", "012", {-1, -1, -1}},
        {"axB", "012", {-1, -1, 1}},  // no bone is its own parent, and names have no case
        {"bca", "210", {1, 2, -1}},   // a ring is open where it closes
    };
    for (const auto& [parents, order, links] : cases) {
        std::vector<Bone> bones;
        for (int i = 0; i < 3; ++i) {
            bones.push_back({std::string(1, "abc"[i]), std::string(1, parents[i]), random_place()});
        }
        write_skeleton("data/a.skl", bones);
        const auto skeleton = skeleton_file_load(GuestText("data/a.skl"));
        ASSERT_TRUE(skeleton);
        for (int i = 0; i < 3; ++i) {
            EXPECT_EQ(skeleton->order[i], order[i] - '0') << parents;
            const SkeletonNode& node = skeleton->nodes[i];
            EXPECT_EQ(node.parent, links[i]) << parents;
            // Rest places are in the space of the model, so a child's place relative to its parent
            // is its own rest times the inverse of the parent's. Multiplying it by the parent's
            // rest again gives back the bone's own.
            const Mat4 local = links[i] < 0 ? bones[i].rest : bones[i].rest * rigid_inverse(bones[links[i]].rest);
            EXPECT_LT(difference(node.local_bind, local), 0.00001f);
        }
        skeleton_file_release(nullptr, skeleton);
    }
}

TEST_F(PosingTest, BonesWithoutTheirNumberAreLeftOut) {
    // Three bones are described, but the block never says how many there are. Loading still
    // succeeds, with a skeleton of no bones instead of null.
    const std::string bone = "Bone\r\n{\r\nName(hip)\r\n}\r\n";
    write("data/a.skl", "Skeleton\r\n{\r\n" + bone + bone + bone + "}\r\n");
    const auto skeleton = skeleton_file_load(GuestText("data/a.skl"));
    ASSERT_TRUE(skeleton);
    EXPECT_EQ(skeleton->node_count, 0);
    skeleton_file_release(nullptr, skeleton);
}

TEST_F(PosingTest, TextAndCompiledFilesGiveTheSame) {
    write_skeleton("data/a.skl", {{"hip", "", random_place()}, {"hand", "hip", random_place()}});
    // The second bone gets no keys. That makes the animation partial and leaves a null entry in
    // its list of tracks, which the compiled file has to reproduce.
    write_animation("data/a.anm", {{random_place(), random_place(), random_place()}, {}});
    for (const char* name : {"data/a.skl", "data/a.anm"}) {  // of two in one file, only one is kept
        const std::string text = (std::stringstream() << std::ifstream(folder + "/" + name).rdbuf()).str();
        write(name, text + text);
    }
    const GuestText skeleton_name("data/a.skl"), animation_name("data/a.anm");
    // Taken before the first load, so that the comparison at the end of the test also covers the
    // blocks of the stored copies and of the refused skeletons.
    const u32 blocks_before = heap()->block_count;
    const auto skeleton = skeleton_file_load(skeleton_name);
    const auto animation = animation_file_load(animation_name);
    ASSERT_TRUE(skeleton && animation);
    EXPECT_EQ(animation->flags, AnimationData::is_partial);
    EXPECT_EQ(animation->track_count, 2);
    EXPECT_FALSE(animation->tracks[1]);
    EXPECT_EQ(animation->key_count(), 3u);

    const PackedTransformTrack& track = *animation->tracks[0];
    const std::vector<std::string> skeleton_items = {bytes_of(skeleton), bytes_of(skeleton->nodes, 2)};
    // Items stand in the order in which the compiled file holds them. The third one joins the
    // records of both tracks, with zero bytes for the bone without keys. Rotations, scales and
    // translations have three numbers per value, so nine translation numbers are three keys, and
    // indices take one byte per key. Scale indices are missing when all keys share one scale.
    const std::vector<std::string> animation_items = {
        bytes_of(animation),
        bytes_of(animation->tracks, 2),
        bytes_of(animation->tracks[0]) + std::string(sizeof(track), '\0'),
        bytes_of(track.steps, 6),
        bytes_of(track.rotations, 3u * track.rotation_count),
        bytes_of(track.scales.as<u16>(), 3u * track.scale_count),
        bytes_of(track.translations.as<u16>(), 9),
        bytes_of(track.rotation_indices.as<u8>(), 3),
        bytes_of(track.scale_indices.as<u8>(), track.scale_indices ? 3 : 0),
        bytes_of(track.translation_indices.as<u8>(), 3)};
    // The text files stay where they are, yet the same names now have to give the stored form,
    // which `is_stored` proves. A compiled file therefore goes before its text.
    write("data/a.skl.skc", data_file(skeleton_items));
    write("data/a.anm.anc", data_file(animation_items));
    const auto stored_skeleton = skeleton_file_load(skeleton_name);
    const auto stored_animation = animation_file_load(animation_name);
    ASSERT_TRUE(stored_skeleton && stored_animation);
    EXPECT_TRUE(stored_skeleton->is_stored);
    EXPECT_EQ(bytes_of(stored_skeleton->nodes, 2), skeleton_items[1]);
    EXPECT_EQ(stored_animation->flags, AnimationData::is_partial | AnimationData::is_stored);
    EXPECT_FALSE(stored_animation->tracks[1]);
    for (u32 key = 0; key < 3; ++key) {
        Mat4 text, compiled;
        packed_track_evaluate(animation->tracks[0], key, text);
        packed_track_evaluate(stored_animation->tracks[0], key, compiled);
        // Exactly zero is right here: both tracks decode the same packed numbers, so not even
        // rounding may differ.
        EXPECT_EQ(difference(text, compiled), 0);
    }
    u32 mode = 0;
    // The replacement notes the mode of the buffer it is handed and reads nothing. Returning null
    // also makes the loader go through an animation whose tracks could not be read.
    stand_in(packed_track_read_records, [&](Ptr<DataFileBuffer> file, u32) {
        mode = file->mode;
        return Ptr<PackedTransformTrack>{};
    });
    animation_file_release(nullptr, animation_file_load(animation_name));
    EXPECT_EQ(mode, 1u) << "by which the game's reader knows animations";

    skeleton_file_release(nullptr, skeleton);
    skeleton_file_release(nullptr, stored_skeleton);
    animation_file_release(nullptr, animation);
    animation_file_release(nullptr, stored_animation);

    // Damaged skeletons are refused. The text file is not there to help.
    write("data/a.skl", "");
    // Starts from the good items at each call, so one damage doesn't add to the next. The offset
    // counts within the first item, the skeleton record: the bone count is at 4 and the order of
    // the bones begins at 12.
    const auto load_with = [&](std::size_t offset, u8 byte) {
        auto damaged = skeleton_items;
        damaged[0][offset] = static_cast<char>(byte);
        write("data/a.skl.skc", data_file(damaged));
        return skeleton_file_load(skeleton_name);
    };
    EXPECT_FALSE(load_with(4, 65)) << "too many bones";
    EXPECT_FALSE(load_with(4, 3)) << "more bones than there are";
    // Bone 1 is the hand, which hangs on bone 0. Putting it first in the order would use the hip's
    // place before it has been worked out.
    EXPECT_FALSE(load_with(12, 1)) << "a bone before its parent";
    EXPECT_FALSE(load_with(13, 7)) << "an unknown bone";
    EXPECT_EQ(heap()->block_count, blocks_before);
}

/// Where the bones stand at one key, worked out without cache and packing.
std::vector<Mat4> skinning_at(const std::vector<Bone>& bones, const std::vector<std::vector<Mat4>>& keys, u32 key) {
    std::vector<Mat4> worlds, result;
    for (std::size_t i = 0; i < bones.size(); ++i) {
        // For a root the search may run to the end and give an index past the last bone. It does
        // no harm because `is_root` is tested before each use of it.
        const auto parent = std::ranges::find(bones, bones[i].parent, &Bone::name) - bones.begin();
        const bool is_root = bones[i].parent.empty();
        // The rest pose adds its turn but not its place: the translation is cleared here, and that
        // of the key is put in later. A key thus turns the bone on top of its rest turn, but
        // replaces its distance from the parent.
        Mat4 turn = is_root ? bones[i].rest : bones[i].rest * rigid_inverse(bones[parent].rest);
        turn.translation() = {};
        Mat4 own = keys[i][key];
        own.translation() = {};
        Mat4 world = own * turn;
        world.translation() = keys[i][key].translation();
        // The parent's entry must already be in `worlds`, so bones have to be listed after their
        // parents.
        worlds.push_back(is_root ? world : world * worlds[parent]);
        // Undoing the rest place first makes this the movement away from rest. A bone that still
        // stands as in the skeleton file gets the identity.
        result.push_back(rigid_inverse(bones[i].rest) * worlds[i]);
    }
    return result;
}

// Provides one skeleton and three animations with random keys, and compares what the pose object
// returns with a plain calculation from those same keys. Tests that play something else put its
// keys into `keys[2]` by a swap, so that `expect_pose` can find them.
class RandomPoseTest : public PosingTest {
  protected:
    static constexpr u32 bone_count = 20, key_count = 6;

    void SetUp() override {
        PosingTest::SetUp();
        for (u32 i = 0; i < bone_count; ++i) {
            // The parent's index is below the bone's own, so no ring can arise and `skinning_at`
            // finds parents already worked out. Bone 0 has an empty parent and is the one root.
            const std::string parent = i ? std::to_string(random() % i) : "";
            bones.push_back({std::to_string(i), parent, random_place()});
        }
        write_skeleton("data/a.skl", bones);
        for (u32 file = 0; file < 3; ++file) {
            for (u32 i = 0; i < bone_count; ++i) {
                keys[file].push_back({});
                for (u32 key = 0; key < key_count; ++key) {
                    keys[file][i].push_back(random_place());
                }
            }
            write_animation("data/" + std::to_string(file) + ".anm", keys[file]);
        }
        pose = pose_object_create(GuestText("data/a.skl"), ModelLoading::now);
    }

    /// Compares all bones with the weighted sum of keys.
    void expect_pose(const std::vector<std::tuple<u32, u32, f32>>& parts) {
        // The sum begins at zero, so the weights of the parts have to add up to one.
        std::vector<Mat4> expected(bone_count);
        for (const auto& [file, key, weight] : parts) {
            const auto skinning = skinning_at(bones, keys[file], key);
            for (u32 i = 0; i < bone_count; ++i) {
                for (int row = 0; row < 4; ++row) {
                    // Finished skinning matrices are added up row by row, after each bone's chain
                    // of parents has been multiplied out. Blending the keys first and then
                    // following the parents would give other results.
                    expected[i].rows[row] += skinning[i].rows[row] * weight;
                }
            }
        }
        for (u32 i = 0; i < bone_count; ++i) {
            Mat4 skinning, node;
            pose_object_get_skinning_matrix(pose, static_cast<s32>(i), skinning);
            EXPECT_LT(difference(skinning, expected[i]), 0.01f) << i;
            pose_object_get_node_matrix(pose, static_cast<s32>(i), node);
            // Skinning is the inverse rest times the bone's place, so multiplying by the rest in
            // front leaves the place itself.
            EXPECT_LT(difference(node, bones[i].rest * expected[i]), 0.01f) << i;
        }
    }

    std::vector<Bone> bones;
    // Indexed by file, then bone, then key. An empty list of keys means that the bone has no track
    // in that file.
    std::vector<std::vector<Mat4>> keys[3];
    Ptr<PoseObject> pose;
};

TEST_F(RandomPoseTest, NewerAnimationsFadeInOverOlderOnes) {
    Mat4 at_rest;
    // With nothing playing the bones stand at rest, and the difference is exactly zero, not merely
    // small.
    pose_object_get_skinning_matrix(pose, 3, at_rest);
    EXPECT_EQ(difference(at_rest, identity), 0);

    play(pose, "data/0.anm", 2);
    expect_pose({{0, 2, 1}});
    // Fades in over four seconds from frame 1.25. No time has passed yet, so its weight is zero
    // and the older animation still shows alone.
    const auto second = play(pose, "data/1.anm", 1.25f, 4);
    expect_pose({{0, 2, 1}});
    *frame_clock_seconds = 2;
    anim_play_record_set_frame(second, 1.25f);
    // One second later the first animation is at key 3. The second has a quarter of the weight,
    // and frame 1.25 splits that between keys 1 and 2: 0.25 * 0.75 = 0.1875 and 0.25 * 0.25 =
    // 0.0625.
    expect_pose({{0, 3, 0.75f}, {1, 1, 0.1875f}, {1, 2, 0.0625f}});
    // A negative fade time is a fixed share instead of a duration. Here the new animation gets one
    // half at once, and all earlier weights are halved.
    play(pose, "data/2.anm", 4, -0.5f);
    expect_pose({{0, 3, 0.375f}, {1, 1, 0.09375f}, {1, 2, 0.03125f}, {2, 4, 0.5f}});
    *frame_clock_seconds = 5;
    // The second animation has finished its fade, so the first has dropped out. It stands at 1.25
    // + 3 = 4.25, which splits its half into 0.375 and 0.125. The third would be at frame 7 and is
    // held at its last key, 5.
    expect_pose({{1, 4, 0.375f}, {1, 5, 0.125f}, {2, 5, 0.5f}});
}

TEST_F(RandomPoseTest, ActorsAreAtOnceWhereTheNextShotHasThem) {
    auto staged = keys[0];
    for (u32 key = 0; key < key_count; ++key) {
        // The root jumps 3000 units between keys 2 and 3, far more than in the steps around it, so
        // this counts as a cut.
        staged[0][key].translation() = {key < 3 ? 0.0f : 3000.0f, 0, 0};
    }
    write_animation("data/staged.anm", staged);
    std::swap(keys[2], staged);
    play(pose, "data/staged.anm", 2.75f);
    // At frame 2.75 a blend would give key 3 three quarters of the weight. Across a cut, key 2 is
    // held whole, for the other bones as well as for the root.
    expect_pose({{2, 2, 1}});
}

TEST_F(RandomPoseTest, AnAnimationLiesOnTop) {
    // Only some bones have tracks, so that it is seen only there.
    auto partial = keys[1];
    for (u32 i = 0; i < bone_count; i += 2) {
        partial[i].clear();
    }
    write_animation("data/top.anm", partial);
    play(pose, "data/0.anm", 2);
    const auto top = play(pose, "data/top.anm", 3, 2);
    pose_object_set_top_animation(pose, top);
    // The top animation begins its fade of two seconds at this moment, so it has no weight yet.
    expect_pose({{0, 2, 1}});

    *frame_clock_seconds = 3;
    auto combined = keys[0];
    for (u32 i = 1; i < bone_count; i += 2) {
        // After two seconds the lower animation is at key 4 and the top one, fully faded in, at
        // key 5. Odd bones have tracks in the top file and take its key; even ones keep the lower
        // animation.
        combined[i][4] = keys[1][i][5];
    }
    std::swap(keys[2], combined);
    expect_pose({{2, 4, 1}});

    // Destroying the animation must also clear the pose's pointer to it, or the next evaluation
    // would read freed memory.
    typed_instance_destroy(top);
    EXPECT_FALSE(pose->top_animation);
    expect_pose({{0, 4, 1}});
}

TEST_F(RandomPoseTest, GameplayTurnsBones) {
    play(pose, "data/0.anm", 0);
    Mat4 before, after, turn = identity;
    pose_object_get_node_matrix(pose, 7, before);
    mat4_set_euler_angles(turn, 0, 0, 1);
    turn.translation() = {0, 2, 0};
    // Leaves the identity as the override of this tick. The next tick has its own, and the pose
    // moves from one to the other.
    pose_object_set_node_override(pose, 7, identity);
    ++*frame_stamp;
    pose_object_set_node_override(pose, 7, identity);
    // The last value set within a tick counts. Indices just outside the skeleton, -1 and
    // `bone_count`, must be ignored.
    pose_object_set_node_override(pose, 7, turn);
    pose_object_set_node_override(pose, -1, turn);
    pose_object_set_node_override(pose, bone_count, turn);

    *frame_fraction = 0.5f;
    pose_object_get_node_matrix(pose, 7, after);
    // Half of the tick has passed, so the bone has risen by half of the 2 units.
    EXPECT_NEAR(after.translation().y, before.translation().y + 1, 0.001f);

    // In the next tick it stands still.
    ++*frame_stamp;
    *frame_clock_seconds = std::nextafter(*frame_clock_seconds, 2.0f);
    // No new override was set in this tick, so the bone has reached the whole turn and the
    // fraction no longer matters. The clock moved by the smallest possible step, which makes the
    // pose be worked out anew with the animation practically where it was.
    pose_object_get_node_matrix(pose, 7, after);
    EXPECT_NEAR(after.translation().y, before.translation().y + 2, 0.001f);
    // The override is applied after the bone's own place, in the axes of the model. That is why
    // the height changed by plain addition above.
    const Vec3 turned = rotate(before.axis(0), turn);
    EXPECT_NEAR(distance(after.axis(0), turned), 0, 0.001);

    pose_object_clear_node_overrides(pose);
    expect_pose({{0, 0, 1}});
}

TEST_F(RandomPoseTest, PosesAreKeptWhileTheyHold) {
    const auto first_pose = [&] {
        const ResourceUse<SkeletonData> skeleton(pose->skeleton);
        PoseBlend blend;
        pose_blend_compute(pose, skeleton, blend);
        return blend.poses[0];
    };
    const auto animation = play(pose, "data/0.anm", 2);
    const auto shared = first_pose();
    *frame_clock_seconds = 1.5f;
    // The animation has moved from frame 2 to 2.5, yet the first pose of the blend is still the
    // same one. With an override the pose belongs to this object and to this moment, so a changed
    // clock gives a new one.
    EXPECT_EQ(first_pose(), shared);
    pose_object_set_node_override(pose, 1, identity);
    const auto own = first_pose();
    EXPECT_NE(own, shared);
    EXPECT_EQ(first_pose(), own);
    *frame_clock_seconds = 1.75f;
    EXPECT_NE(first_pose(), own);

    // More poses than there is room for
    pose_object_clear_node_overrides(pose);
    // Fills the cache with changing files, frames and play records. The last comparison then shows
    // that the first animation still comes out right after so many poses went through it.
    for (u32 i = 0; i < 100; ++i) {
        *frame_clock_seconds = 2;
        const auto other = play(pose, "data/" + std::to_string(i % 3) + ".anm", static_cast<f32>(i % 5));
        pose_object_set_node_override(pose, 1, identity);
        first_pose();
        typed_instance_destroy(other);
    }
    pose_object_clear_node_overrides(pose);
    anim_play_record_set_frame(animation, 2);
    expect_pose({{0, 2, 1}});

    typed_object_destroy_with_members(pose);
    u32 count = 0;
    // The list is a ring whose head has no owner, which ends the walk. Entries outlive the pose
    // object, so they must have dropped their pointers to the destroyed animations. The cache
    // keeps 50 of them.
    for (auto node = pose_cache_head->next; node->owner; node = node->next, ++count) {
        const auto entry = node->owner.as<PoseCacheEntry>();
        EXPECT_FALSE(entry->play_record || entry->animation);
    }
    EXPECT_EQ(count, 50u);
}

TEST_F(RandomPoseTest, NobodyWaitsForAnAnimationThatCannotBeRead) {
    // A file that is not there counts as loaded, or code waiting for the animation would never go
    // on. Its last key is 0xFFFF, the same as while a file is still loading.
    const auto missing = play(pose, "data/missing.anm", 0);
    EXPECT_TRUE(pose_animation_is_loaded(missing));
    EXPECT_EQ(anim_play_record_running(missing), PlayMode::stopped) << "it ends at once";
    EXPECT_EQ(pose_animation_get_last_key(missing), 0xFFFF);

    const auto coming = play(pose, "data/0.anm", 0);
    coming->file->state = ResourceRecord::loading;
    EXPECT_FALSE(pose_animation_is_loaded(coming));
    EXPECT_EQ(pose_animation_get_last_key(coming), 0xFFFF);
    coming->file->state = ResourceRecord::loaded;
}

TEST_F(RandomPoseTest, FindsBonesByName) {
    EXPECT_EQ(pose_object_find_node(pose, GuestText("12")), 12);
    EXPECT_EQ(pose_object_find_node(pose, GuestText("99")), -1);
    const auto nobody = pose_object_create(nullptr, ModelLoading::none);
    EXPECT_EQ(pose_object_find_node(nobody, GuestText("12")), -1);
    // Cleared first, so that the identity found afterwards must have been written by the call.
    Mat4 place{};
    pose_object_get_node_matrix(nobody, 0, place);
    EXPECT_EQ(difference(place, identity), 0);
    pose_object_get_node_matrix(pose, -1, place);
    EXPECT_EQ(difference(place, identity), 0);
    typed_object_destroy(nobody);
}

TEST_F(RandomPoseTest, WhoseModelIsMissingIsLeftAlone) {
    // A null pose object is allowed in these calls: creating an animation gives null, and the
    // setters do nothing.
    const Ptr<PoseObject> nobody;
    EXPECT_FALSE(pose_animation_create(nobody, GuestText("data/0.anm"), ModelLoading::now));
    pose_object_set_node_override(nobody, 0, identity);
    pose_object_set_top_animation(nobody, heap_new<PoseAnimation>());
}

TEST_F(RandomPoseTest, FramesFollowBones) {
    node_type_start_module();
    play(pose, "data/0.anm", 2);
    const auto body = scene_frame_create(GuestText("body"), 0, sizeof(SceneFrame));
    const auto sword = scene_frame_create(GuestText("sword"), 0, sizeof(SceneFrame));
    scene_frame_attach(body, sword, 0);
    const Mat4 body_place = random_place();
    scene_frame_place(body, body_place);
    scene_frame_sync(body);
    scene_frame_sync(sword);

    const auto attachment = node_attachment_create(pose, 5);
    Mat4 bone;
    EXPECT_TRUE(typed_object_place_frame(attachment, sword));
    pose_object_get_skinning_matrix(pose, 5, bone);
    // Without a track the frame gets the bone's skinning matrix, not its place, followed by the
    // world of its parent frame. The sword is thus expected to be modelled where it lies at rest.
    EXPECT_LT(difference(sword->world(), bone * body_place), 0.0001f);

    ++*frame_stamp;
    scene_frame_place(sword, random_place());
    EXPECT_TRUE(typed_object_place_frame(attachment, sword));
    // Moving the sword by hand leaves its two kept worlds apart for this tick. In the next one
    // nothing but the bone places it, and both agree again.
    EXPECT_GT(difference(sword->worlds[0], sword->worlds[1]), 0.1f);
    ++*frame_stamp;
    EXPECT_TRUE(typed_object_place_frame(attachment, sword));
    EXPECT_EQ(difference(sword->worlds[0], sword->worlds[1]), 0) << "it moves with its bone only";

    transform_track_register();
    // Writes a track with a single key and starts it as a member of the attachment. The end frame
    // 0xFFFF is cut down to the last key of the file, which is 0 here.
    const auto swing = [&](const char* name, const Mat4& place, bool is_hidden, f32 fade_time) {
        write(name, "Track\r\n{\r\nKeys(1)\r\nPlace(0, " + numbers_of(place) + ")\r\nHide(0, " +
                        (is_hidden ? "1" : "0") + ")\r\n}\r\n");
        const auto track = typed_instance_create(attachment, sizeof(PoseAnimation)).as<PoseAnimation>();
        track->file = model_file_acquire(GuestText(name), ModelLoading::now);
        anim_play_record_start(track, PlayMode::once, 0, 0xFFFF, 1, fade_time);
        EXPECT_EQ(track->last_frame, 0);
    };
    const Mat4 first = random_place(), second = random_place();
    swing("data/0.trk", first, true, 5);
    EXPECT_TRUE(typed_object_place_frame(attachment, sword));
    pose_object_get_node_matrix(pose, 5, bone);
    // With a track, the key is relative to the bone's place, so the node matrix takes the part
    // that the skinning matrix had before. The fade of five seconds has no effect while there is
    // no older track to fade from.
    EXPECT_LT(difference(sword->world(), first * bone * body_place), 0.001f);
    EXPECT_TRUE(sword->is(SceneFrame::hidden));

    swing("data/1.trk", second, false, 2);
    *frame_clock_seconds = 1.5f;
    EXPECT_TRUE(typed_object_place_frame(attachment, sword));
    pose_object_get_node_matrix(pose, 5, bone);
    Mat4 between;
    for (int i = 0; i < 4; ++i) {
        // Half a second of a fade of two gives the newer track a quarter. Visibility is not
        // blended: it comes from the newer track at once.
        between.rows[i] = first.rows[i] * 0.75f + second.rows[i] * 0.25f;
    }
    EXPECT_LT(difference(sword->world(), between * bone * body_place), 0.001f);
    EXPECT_FALSE(sword->is(SceneFrame::hidden));

    // Newer members stand in front, so the second entry is the first track. While its file is
    // loading it is passed over, and the other takes the whole weight in spite of its unfinished
    // fade.
    ResourceRecord& oldest = *attachment->head.next->next->owner.as<PoseAnimation>()->file;
    oldest.state = ResourceRecord::loading;
    EXPECT_TRUE(typed_object_place_frame(attachment, sword));
    EXPECT_LT(difference(sword->world(), second * bone * body_place), 0.001f) << "all of what is loaded";
    oldest.state = ResourceRecord::loaded;
    typed_object_destroy_with_members(attachment);
}

}  // namespace
