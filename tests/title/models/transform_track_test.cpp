// Movement tracks: packed and read back, from text and compiled files, and playing on scene frames.
#include "title/models/animation/transform_track.h"

#include <random>

#include "support/disc_test.h"
#include "title/files/resource_loader.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/material_variant_track.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/packed_track_builder.h"
#include "title/models/animation/track_player.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

Mat4 key_of(const Vec3& angles, const Vec3& scale, const Vec3& place) {
    Mat4 key = identity;
    mat4_set_euler_angles(key, angles.x, angles.y, angles.z);
    // Scaling the rows after the turn stretches the key along its own axes, as if it were scaled
    // first and turned afterwards. The translation is set last and stays unscaled.
    key.axis(0) *= scale.x;
    key.axis(1) *= scale.y;
    key.axis(2) *= scale.z;
    key.translation() = place;
    return key;
}

/// The greatest difference between two matrices.
f32 difference(const Mat4& a, const Mat4& b) {
    f32 greatest = 0;
    for (int i = 0; i < 16; ++i) {
        // Reads each matrix as 16 floats in a row from its first element, which needs rows without
        // gaps between them.
        greatest = std::max(greatest, std::fabs((&a.rows[0].x)[i] - (&b.rows[0].x)[i]));
    }
    return greatest;
}

// Sets up the resource cache and the scene's node types, and offers short ways to pack keys and to
// read one back. The type registry is reset for each test, so tests that load track files must
// register the track type themselves.
class TransformTrackTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        typed_object_reset_types();
    }

    static Ptr<PackedTransformTrack> pack(const std::vector<Mat4>& keys, bool rigid) {
        // The builder takes keys from the game's heap, so they are copied there first. An empty
        // list is allowed and gives a track without keys.
        const Ptr<Mat4> memory = heap_new<Mat4>(static_cast<u32>(keys.size()));
        std::ranges::copy(keys, memory.get());
        return packed_track_build(static_cast<u32>(keys.size()), memory, rigid);
    }
    static Mat4 evaluate(Ptr<PackedTransformTrack> track, u32 key) {
        Mat4 result;
        packed_track_evaluate(track, key, result);
        return result;
    }
};

TEST_F(TransformTrackTest, KeysSurviveTheirPacking) {
    std::mt19937 random(1);
    const auto vector = [&](f32 low, f32 high) {
        std::uniform_real_distribution<f32> number(low, high);
        return Vec3{number(random), number(random), number(random)};
    };
    // Each case pushes one property over a limit. 300 keys are more than 8 bits can number, so the
    // indices become 16 bits wide. Great scales and far translations are kept as floats, and keys
    // that are not declared rigid as whole matrices. Floats near 50000 lie about 0.004 apart, so
    // the tolerance of 0.0003 lets translations of that size pass only unchanged.
    const struct {
        const char* name;
        u32 key_count;
        bool is_rigid;
        f32 scale, distance;  // the greatest
        u32 flags, index_width;
        f32 tolerance;
    } cases[] = {
        {"small", 40, true, 2, 50, 0, 8, 0.002f},
        {"many", 300, true, 2, 50, 0, 16, 0.002f},
        {"great scale", 40, true, 40, 50, PackedTransformTrack::scales_are_floats, 8, 0.004f},
        {"far away", 40, true, 2, 50000, PackedTransformTrack::translations_are_floats, 8, 0.0003f},
        {"matrices", 40, false, 2, 50, PackedTransformTrack::holds_matrices, 8, 0.002f},
    };
    for (const auto& test : cases) {
        std::vector<Mat4> keys;
        for (u32 i = 0; i < test.key_count; ++i) {
            // Scales start at 0.5, never near zero, because the turn of a key could not be
            // recovered from axes without length.
            keys.push_back(key_of(vector(-3, 3), vector(0.5f, test.scale), vector(-test.distance, test.distance)));
        }
        const auto track = pack(keys, test.is_rigid);
        EXPECT_EQ(track->flags, test.flags) << test.name;
        EXPECT_EQ(track->index_width, test.index_width) << test.name;
        for (u32 i = 0; i < test.key_count; ++i) {
            EXPECT_LT(difference(evaluate(track, i), keys[i]), test.tolerance) << test.name << " " << i;
        }
        // A key number past the end gives the last key.
        EXPECT_EQ(difference(evaluate(track, test.key_count), evaluate(track, test.key_count - 1)), 0);
    }
}

TEST_F(TransformTrackTest, ValuesThatKeysShareAreKeptOnce) {
    const Mat4 upright = key_of({0, 1.57079633f, 0}, {2, 3, 4}, {0, 7, 0}), other = key_of({}, {2, 3, 4}, {0, 7, 0});
    // Three keys hold two different turns but one scale and one translation. A part with a single
    // value needs no indices, so those pointers are null, while the rotation indices read 0, 1, 0.
    const auto track = pack({upright, other, upright}, true);
    EXPECT_EQ(track->rotation_count, 2);
    EXPECT_EQ(track->scale_count, 1);
    EXPECT_FALSE(track->scale_indices);
    EXPECT_FALSE(track->translation_indices);
    EXPECT_EQ(track->rotation_indices.as<u8>()[2], 0);
    // At a quarter turn about Y, the turns about X and Z act on the same axis, so many pairs of
    // angles describe one key. The builder settles this by putting everything into X and leaving Z
    // zero.
    EXPECT_EQ(track->rotations[2], 0) << "an upright key turns about X only";
    EXPECT_LT(difference(evaluate(track, 2), upright), 0.001f);

    // Without keys the indices still have a width, and evaluating gives the identity for whatever
    // key is asked.
    const auto empty = pack({}, true);
    EXPECT_EQ(empty->index_width, 8);
    EXPECT_EQ(difference(evaluate(empty, 3), identity), 0);

    Mat4 blended;
    packed_track_blend(pack({key_of({}, {1, 1, 1}, {}), key_of({0, 0, 3.14159265f}, {1, 1, 1}, {4, 0, 0})}, true),
                       {{0, 1}, {0.5f, 0.5f}}, blended);
    // Half way between no turn and half a turn about Z is a quarter turn, whose cosine is zero.
    // The places 0 and 4 meet at 2.
    EXPECT_NEAR(blended.rows[0].x, 0, 0.0001f);
    EXPECT_NEAR(blended.rows[3].x, 2, 0.001f);
}

/// Half way, one would see a picture from between two cameras.
TEST_F(TransformTrackTest, CutsOfACutsceneAreNotBlended) {
    // What counts is the step from key 2 to key 3 compared with its neighbours. In "cut" it is 790
    // beside steps of 5 and 10, so key 2 is held at 10. In "fast flight" it is 600 beside 500 and
    // 400, an ordinary movement, seen half way at 1200. A lone step of 60 is too small for a cut,
    // unless the view turns sharply with it.
    const struct {
        const char* name;
        std::vector<f32> places;
        f32 seen;  // between the third and the fourth
        std::vector<f32> turns = {0, 0, 0, 0, 0};
    } cases[] = {
        {"cut", {0, 5, 10, 800, 810}, 10},
        {"fast flight", {0, 400, 900, 1500, 1900}, 1200},
        {"start", {0, 0, 0, 400, 800}, 200},
        {"small step", {0, 0, 0, 60, 60}, 30},
        {"cut to whom one looks at", {0, 1, 2, 60, 61}, 2, {0, 0.01f, 0.02f, 3, 3}},
        {"fast turn", {0, 0, 0, 10, 10}, 5, {0, 1, 2, 3, 4}},
    };
    for (const auto& test : cases) {
        std::vector<Mat4> keys;
        for (std::size_t key = 0; key < test.places.size(); ++key) {
            keys.push_back(key_of({0, test.turns[key], 0}, {1, 1, 1}, {test.places[key], 0, 0}));
        }
        const auto track = pack(keys, true);
        KeyBlend blend{{2, 3}, {0.5f, 0.5f}};
        // Changes the blend in place: across a cut the weight goes to the earlier key, otherwise
        // the blend stays as it was. It must run before the blend is evaluated.
        packed_track_hold_at_cut(track, blend);
        Mat4 seen;
        packed_track_blend(track, blend, seen);
        EXPECT_NEAR(seen.translation().x, test.seen, 0.1f) << test.name;
    }
}

// Besides three good keys, this has lines that must be skipped: a place before the number of keys
// is known, one for key 3 of a track that ends at 2, one without numbers, and visibility for key
// -1.
constexpr char text_track[] =
    "Track\r\n{\r\n"
    "Place(0, 9)\r\n"  // comes before the number of keys
    "Keys(3)\r\n"
    "Place(0, 1,0,0,0, 0,1,0,0, 0,0,1,0, 5,0,0,1)\r\n"
    "Place(1, 0,1,0,0, -1,0,0,0, 0,0,1,0, 6,0,0,1)\r\n"
    "Place(2, 1,0,0,0, 0,1,0,0, 0,0,1,0, 7,2,0,1)\r\n"
    "Place(3, 1)\r\nPlace()\r\n"
    "Hide(0, 0)\r\nHide(1, 1)\r\nHide(2, 0)\r\nHide(-1, 0)\r\n}\r\n";

// Here the size is in bytes, so callers multiply by the size of an element themselves.
template <class T>
std::string bytes_of(Ptr<T> data, u64 size) {
    return {data.template as<char>().get(), size};
}

/// The compiled file of a track with the different values of `text_track`.
std::vector<std::string> compile(Ptr<TrackResource> resource) {
    // A packed rotation, scale or translation takes six bytes, three numbers of 16 bits, and an
    // index one byte per key. The empty item stands for the scale indices, which are absent
    // because the keys all have the same scale.
    const PackedTransformTrack& track = *resource->track;
    return {bytes_of(resource, sizeof(*resource)),
            bytes_of(resource->visibility, track.key_count),
            bytes_of(resource->track, sizeof(track)),
            bytes_of(track.steps, 6 * sizeof(f32)),
            bytes_of(track.rotations, track.rotation_count * 6u),
            bytes_of(track.scales, track.scale_count * 6u),
            bytes_of(track.translations, track.translation_count * 6u),
            bytes_of(track.rotation_indices, track.key_count),
            "",
            bytes_of(track.translation_indices, track.key_count)};
}

TEST_F(TransformTrackTest, TextAndCompiledFilesGiveTheSame) {
    // Registering twice is allowed and merely raises the use count.
    transform_track_register();
    transform_track_register();
    EXPECT_EQ(*track_use_count, 2u);
    write("data/walk.trk", std::string(text_track) + text_track);  // of two, only one is kept
    const GuestText name("data/walk.trk");
    const u32 blocks_before = heap()->block_count;
    const auto text = transform_track_load(name);
    ASSERT_TRUE(text);
    EXPECT_EQ(text->track->key_count, 3);
    // The stored bytes say "visible", the opposite of Hide, so hiding key 1 gives 1, 0, 1. The
    // length is passed because the string contains a zero byte.
    EXPECT_EQ(bytes_of(text->visibility, 3), std::string("\1\0\1", 3));
    EXPECT_NEAR(evaluate(text->track, 2).rows[3].x, 7, 0.001f);
    EXPECT_FALSE(transform_track_load(GuestText("data/run.trk")));

    const auto items = compile(text);
    write("data/walk.trk.trc", data_file(items));
    // Emptying the text proves that the second load takes its keys from the compiled file.
    write("data/walk.trk", "");
    const auto compiled = transform_track_load(name);
    ASSERT_TRUE(compiled);
    EXPECT_TRUE(compiled->is_stored);
    EXPECT_EQ(bytes_of(compiled->visibility, 3), std::string("\1\0\1", 3));
    for (u32 key = 0; key < 3; ++key) {
        EXPECT_EQ(difference(evaluate(compiled->track, key), evaluate(text->track, key)), 0);
    }
    transform_track_release(name, text);
    transform_track_release(name, compiled);

    // Whatever else lacks its end: the file is refused, or the track has no keys. It can do without visibility.
    for (std::size_t i = 0; i < items.size(); ++i) {
        auto damaged = items;
        // Item 8 is already empty and has no last byte to lose.
        if (i != 8) {
            damaged[i].pop_back();
            write("data/walk.trk.trc", data_file(damaged));
            const auto rest = transform_track_load(name);
            // Only a loss in item 1, the visibility, may leave a track with its keys. Releasing
            // also has to accept the null of a refused file.
            EXPECT_TRUE(!rest || rest->track->key_count == 0 || (i == 1 && !rest->visibility)) << i;
            transform_track_release(name, rest);
        }
    }
    EXPECT_EQ(heap()->block_count, blocks_before);
}

// A frame hangs on a parent that stands at z = 100, so the z of the frame's world tells whether
// its parent was taken into account. Tracks stand at different x, which makes the weights of a
// blend readable from one number.
class TrackPlayerTest : public TransformTrackTest {
  protected:
    void SetUp() override {
        TransformTrackTest::SetUp();
        transform_track_register();
        *frame_stamp = 1;
        parent = scene_frame_create(GuestText("parent"), 0, sizeof(SceneFrame));
        frame = scene_frame_create(GuestText("frame"), 0, sizeof(SceneFrame));
        scene_frame_attach(parent, frame, 0);
        Mat4 place = identity;
        place.translation().z = 100;
        scene_frame_place(parent, place);
        scene_frame_sync(parent);
        player = track_player_create();
    }

    /// Adds a track that stands at x, in front of the others.
    Ptr<FilePlayRecord> play(int x, f32 start, f32 fade_time, bool is_shown = true) {
        const std::string name = "data/" + std::to_string(x) + ".trk", number = std::to_string(x);
        write(name, "Track\r\n{\r\nKeys(1)\r\nPlace(0, 1,0,0,0, 0,1,0,0, 0,0,1,0, " + number + ",0,0,1)\r\nHide(0, " +
                        (is_shown ? "0" : "1") + ")\r\n}\r\n");
        const auto member = track_player_add_member(player, GuestText(name), ModelLoading::now);
        // The current track is the one at the head of the list, so the new member is taken out and
        // put back in front. Start and fade time are then set by hand to fit the clock values of
        // the test.
        list_node_unlink(member->link);
        list_node_insert(player->head.as_head(), member->link, member);
        member->start_time = start;
        member->fade_time = fade_time;
        return member;
    }

    // The parent stands at x = 0, so the world x of the frame is the blended x of the tracks.
    f32 x_at(f32 time) {
        *frame_clock_seconds = time;
        EXPECT_TRUE(track_player_update(player, frame));
        return frame->world().translation().x;
    }

    Ptr<SceneFrame> parent, frame;
    Ptr<TrackPlayer> player;
};

TEST_F(TrackPlayerTest, TheCurrentTrackFadesInOverTheOthers) {
    EXPECT_EQ(x_at(0), 0) << "nothing plays";
    const auto first = play(10, 0, 0);
    EXPECT_NEAR(x_at(0), 10, 0.001f);
    play(20, 10, 2, false);
    // Half a second into a fade of two seconds gives a quarter: 10 * 0.75 + 20 * 0.25 = 12.5. The
    // frame is hidden already, since visibility follows the newest track alone.
    EXPECT_NEAR(x_at(10.5f), 12.5f, 0.001f);
    EXPECT_TRUE(frame->is(SceneFrame::hidden));
    EXPECT_NEAR(x_at(13), 20, 0.001f);
    play(30, 13, -0.3f);
    // The negative fade time is a fixed share of 0.3, which time does not change: 20 * 0.7 + 30 *
    // 0.3 = 23.
    EXPECT_NEAR(x_at(13), 23, 0.001f);
    EXPECT_FALSE(frame->is(SceneFrame::hidden));
    EXPECT_EQ(frame->world().translation().z, 100);
    EXPECT_EQ(frame->previous_world().translation().z, 100);
    // With this flag the keys are places in the world, so the parent's 100 no longer appears in z.
    player->track_flags = TrackPlayer::places_in_world;
    x_at(13);
    EXPECT_EQ(frame->world().translation().z, 0);
    EXPECT_EQ(track_player_last_key(first), 0);
    // The updates fetched the file several times, and each fetch must have been given back.
    EXPECT_EQ(first->file->fetch_count, 0);

    const auto bare = play(40, 14, 0, false)->file->data.as<TrackResource>();
    // The track was written as hidden, so the frame would vanish if its visibility were still
    // read. Setting the pointer to null along with the release keeps a later clean-up from freeing
    // the block twice.
    heap_free(std::exchange(bare->visibility, nullptr));
    x_at(14);
    EXPECT_FALSE(frame->is(SceneFrame::hidden)) << "a track without visibility leaves the frame as it is";
}

}  // namespace
