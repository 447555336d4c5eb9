// What keeps models alive and on the ground, each beside the same work in plain C++ over arrays.
#include <benchmark/benchmark.h>

#include <array>
#include <random>

#include "start_drawing.h"
#include "title/collision/collision_segment.h"
#include "title/collision/collision_tree_build.h"
#include "title/drawing/stage_list.h"
#include "title/drawing/texcoord_layer.h"
#include "title/files/resource_cache.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/animation_file.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/packed_track_builder.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_definition.h"
#include "title/models/model_loader.h"
#include "title/models/model_mesh.h"
#include "title/models/model_mesh_build.h"
#include "title/models/model_renderer.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"

using namespace title;

namespace {

/// A hilly landscape of 30,000 triangles, and segments that fall on it.
struct Landscape {
    // 122 by 122 cells of two triangles make 29,768 triangles over 123 by 123 vertices.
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
                // Vertices lie row by row, size + 1 to a row: in the cell x = 3, z = 2, corner(1,
                // 0) is 2 * 123 + 4 = 250. The greatest index, 15,128, fits in the u16; with a
                // size above 255 it would not.
                const auto corner = [&](u32 right, u32 up) {
                    return static_cast<u16>((z + up) * (size + 1) + x + right);
                };
                // The two halves share the diagonal from corner(1, 0) to corner(0, 1) and are
                // wound the same way, so they face the same side.
                triangles.push_back({{corner(0, 0), corner(0, 1), corner(1, 0)}, 0});
                triangles.push_back({{corner(1, 0), corner(0, 1), corner(1, 1)}, 0});
            }
        }
        // The fixed seed gives both benchmarks the same segments.
        std::mt19937 random(1);
        std::uniform_real_distribution<f32> place(0, size);
        for (int i = 0; i < 1000; ++i) {
            const Vec3 start{place(random), 20, place(random)};
            // Each segment runs from height 20 to -20, past the hills, which stay within 5 of
            // zero, and drifts by up to 12.2 along x and z. Near the far edges it may leave the
            // grid without a hit.
            segments.push_back({start, start + Vec3{place(random) / 10, -40, place(random) / 10}});
        }
    }
};

void SegmentThrough30000Triangles(benchmark::State& state) {
    start_title();
    const Landscape landscape;
    const auto count = static_cast<u32>(landscape.triangles.size());
    // The tree builder takes Ptr arrays, so the landscape is copied out of its vectors into the
    // title's heap.
    const auto vertices = heap_new<CollisionSourceVertex>(static_cast<u32>(landscape.vertices.size()));
    for (std::size_t i = 0; i < landscape.vertices.size(); ++i) {
        vertices[i].position = landscape.vertices[i];
    }
    const auto triangles = heap_new<CollisionTriangle>(count);
    std::ranges::copy(landscape.triangles, triangles.get());
    const auto tree = collision_tree_build(count, triangles, static_cast<u32>(landscape.vertices.size()), vertices);
    std::size_t next = 0;
    for (auto _ : state) {
        // Start and end are copies, so the stored segments are unchanged when next comes round
        // again after 1000.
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
            // A hit overwrites end, so the segment shrinks and later triangles count only if they
            // are nearer. When all are tested, end is the nearest hit, or the old end if there was
            // none.
            collision_segment_hits_triangle(start, landscape.vertices[corners[0]], landscape.vertices[corners[1]], end,
                                            landscape.vertices[corners[2]], &end, nullptr);
        }
        benchmark::DoNotOptimize(end);
    }
}
BENCHMARK(SegmentThrough30000TrianglesInAnArray);

constexpr u32 bone_count = 60, key_count = 30, blended_count = 3;

// Wraps data made in memory in a record that already says loaded, so that no file is needed.
template <class T>
Ptr<ResourceRecord> loaded_file(Ptr<T> data) {
    const auto file = heap_new<ResourceRecord>();
    file->state = ResourceRecord::loaded;
    file->data = data;
    return file;
}

// The result only turns and moves, without scaling, which rigid_inverse in make_skeleton needs.
// The generator is static: successive calls go on in one sequence, so what a benchmark gets
// depends on which ones ran before it.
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
        // The second value links each node to the one before it, and node 0 to -1, so the bones
        // form one chain 60 deep. The cast comes before the subtraction, as an unsigned 0 - 1
        // would wrap.
        skeleton->nodes[i] = {{}, static_cast<s32>(i) - 1, place, rigid_inverse(place), place};
    }
    return loaded_file(skeleton);
}

Ptr<ResourceRecord> make_animation() {
    const auto animation = heap_new<AnimationData>();
    animation->track_count = bone_count;
    animation->tracks = heap_new<Ptr<PackedTransformTrack>>(AnimationData::track_limit);
    // One buffer serves all bones in turn and is freed below, so a finished track must not point
    // into it.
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
    start_title();
    model_system_start_posing(50);
    const auto pose = pose_object_create(nullptr, ModelLoading::none);
    // The pose and its animations are created with ModelLoading::none, so their files are put in
    // by hand, each animation's before it starts to play.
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
    // Evaluation needs a buffer for its matrices first. It has room for node_limit of them rather
    // than 60, enough for the largest skeleton.
    Ptr<PoseWorkRecord> {
        0x374BE0
        } -> bones = heap_new<Mat4>(SkeletonData::node_limit);
    // The clock moves on before each evaluation, so the pose falls on a new moment every time.
    for (auto _ : state) {
        *frame_clock_seconds += 1 / 60.0f;
        benchmark::DoNotOptimize(pose_object_evaluate(pose, pose_record, nullptr));
    }
}
BENCHMARK(PoseOf60BonesBetween3Animations);

/// The weighted sum of the same number of finished poses.
void PoseOf60BonesInPlainArrays(benchmark::State& state) {
    // Six poses, two for each of the three animations, as a moment between two keys needs the pose
    // on either side.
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
                    // 0.16 is about 1/6, an equal share for each pose.
                    sum[bone].rows[row] += pose[bone].rows[row] * 0.16f;
                }
            }
        }
        // Together these two calls keep the compiler from dropping sums that nothing reads.
        benchmark::DoNotOptimize(sum.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PoseOf60BonesInPlainArrays);

constexpr u32 vertex_count = 5000;

/// A mesh on whose vertices four bones pull.
Ptr<ModelMesh> make_mesh(u32 vertices, u32 format) {
    const auto definition = heap_new<PartDef>();
    definition->mesh = heap_new<PartMesh>();
    PartMesh& mesh = *definition->mesh;
    mesh.stages = stage_list_create(format);
    mesh.primitive_kind = PartMesh::triangles;
    mesh.vertex_count = vertices;
    mesh.positions = heap_new<Vec3>(vertices);
    mesh.normals = heap_new<Vec3>(vertices);
    mesh.bone_count = bone_count;
    mesh.weights = heap_new<f32>(vertices * bone_count);
    for (u32 i = 0; i < vertices; ++i) {
        mesh.positions[i] = mesh.normals[i] = random_place().translation();
        for (u32 k = 0; k < 4; ++k) {
            // Groups of 50 vertices share four neighbouring bones, a quarter each, so the weights
            // add up to 1. Vertex 120 gets bones 2 to 5, at entries 7202 to 7205; vertex 2900
            // wraps round to 58, 59, 0 and 1. The other 56 weights of a vertex have to be zero
            // from heap_new.
            mesh.weights[i * bone_count + (i / 50 + k) % bone_count] = 0.25f;
        }
    }
    mesh.index_count = 3000;
    mesh.indices = heap_new<u16>(mesh.index_count);
    return model_mesh_build(definition);
}

void SkinOf5000Vertices(benchmark::State& state) {
    start_drawing();
    model_mesh_init();
    const auto mesh = make_mesh(vertex_count, StageList::normals | StageList::bone_weights);
    std::generate_n(bone_palette->get(), bone_count, random_place);
    // The pose record is pointed at the palette just filled, so that both name the same matrices.
    pose_record->bones = *bone_palette;
    for (auto _ : state) {
        model_mesh_draw(mesh, 0);
    }
    model_mesh_release(mesh);
}
BENCHMARK(SkinOf5000Vertices)->Unit(benchmark::kMicrosecond);

void SkinOf5000VerticesInPlainArrays(benchmark::State& state) {
    struct Vertex {
        Vec3 position, normal;
    };
    // The vertices at rest are never filled in, as the arithmetic is the same for any position.
    std::vector<Vertex> at_rest(vertex_count), bent(vertex_count);
    std::array<Mat4, bone_count> bones;
    std::ranges::generate(bones, random_place);
    for (auto _ : state) {
        for (u32 i = 0; i < vertex_count; ++i) {
            bent[i] = {};
            for (u32 k = 0; k < 4; ++k) {
                // The same bones and weights as in make_mesh, but worked out in place instead of
                // read from a table of weights.
                const Mat4& bone = bones[(i / 50 + k) % bone_count];
                bent[i].position += transform(at_rest[i].position, bone) * 0.25f;
                bent[i].normal += rotate(at_rest[i].normal, bone) * 0.25f;
            }
        }
        benchmark::DoNotOptimize(bent.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(SkinOf5000VerticesInPlainArrays)->Unit(benchmark::kMicrosecond);

/// A model of two parts with a material each.
Ptr<ResourceRecord> make_model(u32 number) {
    const auto model = heap_new<ModelResource>();
    model->part_count = model->opaque_count = 2;
    model->parts = heap_new<ModelPart>(model->part_count);
    for (ModelPart& part : items(model->parts, model->part_count)) {
        part.mesh = make_mesh(50, StageList::normals);
        part.stages = part.mesh->stages;
        part.material_count = 1;
        part.materials = heap_new<ModelMaterial>();
        // Every part gets its own value, so that no two materials are equal: make_model(2) gives 3
        // and 4, make_model(4) gives 5 and 6. The caller's numbers have to go up by 2 for that.
        part.materials->block.shine_power = static_cast<f32>(++number);
    }
    return loaded_file(model);
}

void FrameOf300Models(benchmark::State& state) {
    start_drawing();
    constexpr u32 model_count = 20, instance_count = 300;
    const auto models = [] {
        std::array<Ptr<ResourceRecord>, model_count> made;
        std::ranges::generate(made, [number = 0]() mutable { return make_model(number += 2); });
        return made;
    }();
    std::vector<Ptr<ModelInstance>> instances;
    for (u32 i = 0; i < instance_count; ++i) {
        instances.push_back(scene_frame_create(nullptr, 0, sizeof(ModelInstance)).as<ModelInstance>());
        // Each model serves 15 instances, and neighbours in the drawing order use different
        // models.
        instances[i]->file = models[i % model_count];
    }
    *Ptr<u32>{main_draw_count.address} = 1;
    *ramp_transform = texcoord_layer_create(7);
    for (auto _ : state) {
        for (const auto instance : instances) {
            // The world matrix is asked for inside the loop, so it is part of the measured time.
            model_renderer_draw(instance, scene_frame_world(instance), false);
        }
    }
}
BENCHMARK(FrameOf300Models)->Unit(benchmark::kMicrosecond);

}  // namespace
