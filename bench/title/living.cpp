// What keeps models alive and on the ground, each beside the same work in plain C++ over arrays.
#include <benchmark/benchmark.h>

#include <array>
#include <random>

#include "start_title.h"
#include "title/collision/collision_segment.h"
#include "title/collision/collision_tree_build.h"
#include "title/files/resource_cache.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation_file.h"
#include "title/models/model_renderer.h"
#include "title/models/model_system.h"
#include "title/models/packed_track.h"
#include "title/models/packed_track_builder.h"
#include "title/models/pose_object.h"
#include "title/models/pose_object_matrices.h"
#include "title/models/skeleton_file.h"
#include "title/system/heap.h"

using namespace title;

namespace {

/// Starts the title with the numbers that these functions read from the game's image.
void start_models() {
    start_title();
    constexpr std::pair<u32, f32> numbers[] = {
        {0x1FABC8, 0.01f}, {0x203D4C, 1e10f}, {0x205B5C, 0.999f}, {0x20AFF8, 1e-6f}, {0x20FEAC, 0.000095873799f}};
    for (const auto& [address, number] : numbers) {
        *Ptr<f32>{address} = number;
    }
}

/// A hilly landscape of 30,000 triangles, and segments that fall on it.
struct Landscape {
    static constexpr u32 size = 122;

    std::vector<Vec3> vertices;
    std::vector<CollisionTriangle> triangles;
    std::vector<std::pair<Vec3, Vec3>> segments;

    Landscape() {
        for (u32 z = 0; z <= size; ++z) {
            for (u32 x = 0; x <= size; ++x) {
                const f32 height = 5 * std::sin(x * 0.3f) * std::cos(z * 0.2f);
                vertices.push_back({static_cast<f32>(x), height, static_cast<f32>(z)});
            }
        }
        for (u32 z = 0; z < size; ++z) {
            for (u32 x = 0; x < size; ++x) {
                const auto corner = [&](u32 right, u32 up) {
                    return static_cast<u16>((z + up) * (size + 1) + x + right);
                };
                triangles.push_back({{corner(0, 0), corner(0, 1), corner(1, 0)}, 0});
                triangles.push_back({{corner(1, 0), corner(0, 1), corner(1, 1)}, 0});
            }
        }
        std::mt19937 random(1);
        std::uniform_real_distribution<f32> place(0, size);
        for (int i = 0; i < 1000; ++i) {
            const Vec3 start{place(random), 20, place(random)};
            segments.push_back({start, start + Vec3{place(random) / 10, -40, place(random) / 10}});
        }
    }
};

void SegmentThrough30000Triangles(benchmark::State& state) {
    start_models();
    const Landscape landscape;
    const auto count = static_cast<u32>(landscape.triangles.size());
    const auto vertices = heap_new<CollisionSourceVertex>(static_cast<u32>(landscape.vertices.size()));
    for (std::size_t i = 0; i < landscape.vertices.size(); ++i) {
        vertices[i].position = landscape.vertices[i];
    }
    const auto triangles = heap_new<CollisionTriangle>(count);
    std::ranges::copy(landscape.triangles, triangles.get());
    const auto tree = collision_tree_build(count, triangles, static_cast<u32>(landscape.vertices.size()), vertices);
    std::size_t next = 0;
    for (auto _ : state) {
        auto [start, end] = landscape.segments[next++ % landscape.segments.size()];
        Vec3 point;
        benchmark::DoNotOptimize(collision_segment_walk_nearest(start, end, tree, tree->root, point, nullptr, nullptr));
    }
}
BENCHMARK(SegmentThrough30000Triangles);

void SegmentThrough30000TrianglesInAnArray(benchmark::State& state) {
    const Landscape landscape;
    std::size_t next = 0;
    for (auto _ : state) {
        auto [start, end] = landscape.segments[next++ % landscape.segments.size()];
        for (const auto& [corners, surface] : landscape.triangles) {
            collision_segment_hits_triangle(start, landscape.vertices[corners[0]], landscape.vertices[corners[1]], end,
                                            landscape.vertices[corners[2]], &end, nullptr);
        }
        benchmark::DoNotOptimize(end);
    }
}
BENCHMARK(SegmentThrough30000TrianglesInAnArray);

constexpr u32 bone_count = 60, key_count = 30, blended_count = 3;

template <class T>
Ptr<ResourceRecord> loaded_file(Ptr<T> data) {
    const auto file = heap_new<ResourceRecord>();
    file->state = ResourceRecord::loaded;
    file->data = data;
    return file;
}

Mat4 random_place() {
    static std::mt19937 random(1);
    std::uniform_real_distribution<f32> number(-1, 1);
    Mat4 place = identity;
    mat4_set_euler_angles(place, number(random), number(random), number(random));
    place.translation() = {number(random), number(random), number(random)};
    return place;
}

Ptr<ResourceRecord> make_skeleton() {
    const auto skeleton = heap_new<SkeletonData>();
    skeleton->node_count = bone_count;
    skeleton->nodes = heap_new<SkeletonNode>(bone_count);
    for (u32 i = 0; i < bone_count; ++i) {
        skeleton->order[i] = static_cast<u8>(i);
        const Mat4 place = random_place();
        skeleton->nodes[i] = {{}, static_cast<s32>(i) - 1, place, rigid_inverse(place), place};
    }
    return loaded_file(skeleton);
}

Ptr<ResourceRecord> make_animation() {
    const auto animation = heap_new<AnimationData>();
    animation->track_count = bone_count;
    animation->tracks = heap_new<Ptr<PackedTransformTrack>>(AnimationData::track_limit);
    const auto keys = heap_new<Mat4>(key_count);
    for (u32 i = 0; i < bone_count; ++i) {
        std::generate_n(keys.get(), key_count, random_place);
        animation->tracks[i] = packed_track_build(key_count, keys, true);
    }
    heap_free(keys);
    return loaded_file(animation);
}

/// A figure that walks, turns and waves at the same time, in a game of 60 frames a second.
Ptr<PoseObject> make_figure() {
    start_models();
    model_system_start_posing(50);
    const auto pose = pose_object_create(nullptr, ModelLoading::none);
    pose->skeleton = make_skeleton();
    for (u32 i = 0; i < blended_count; ++i) {
        const auto animation = pose_animation_create(pose, nullptr, ModelLoading::none);
        animation->file = make_animation();
        anim_play_record_start(animation, PlayModes::loop, 0, key_count - 1, 30, i ? -0.3f : 0);
    }
    return pose;
}

void PoseOf60BonesBetween3Animations(benchmark::State& state) {
    const Ptr<PoseObject> pose = make_figure();
    Ptr<PoseWorkRecord> {
        0x374BE0
        } -> bones = heap_new<Mat4>(SkeletonData::node_limit);
    for (auto _ : state) {
        *frame_clock_seconds += 1 / 60.0f;
        benchmark::DoNotOptimize(pose_object_evaluate(pose, Ptr<PoseWorkRecord>{0x374BE0}, nullptr));
    }
}
BENCHMARK(PoseOf60BonesBetween3Animations);

/// The weighted sum of the same number of finished poses.
void PoseOf60BonesInPlainArrays(benchmark::State& state) {
    std::vector<std::array<Mat4, bone_count>> poses(2 * blended_count);
    for (auto& pose : poses) {
        std::ranges::generate(pose, random_place);
    }
    std::array<Mat4, bone_count> sum;
    for (auto _ : state) {
        for (u32 bone = 0; bone < bone_count; ++bone) {
            sum[bone] = {};
            for (const auto& pose : poses) {
                for (int row = 0; row < 4; ++row) {
                    sum[bone].rows[row] += pose[bone].rows[row] * 0.16f;
                }
            }
        }
        benchmark::DoNotOptimize(sum.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PoseOf60BonesInPlainArrays);

}  // namespace
