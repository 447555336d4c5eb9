// Bends meshes on the processor and has them drawn.
#include "title/models/model_mesh.h"

#include <xmmintrin.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstring>
#include <vector>

#include "guest/machine_code.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/stage_list.h"
#include "title/drawing/texcoord_layer.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_definition.h"
#include "title/models/model_renderer.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

/// Adds up the shapes of a face, each with its weight. The result holds until the next call.
const Vec3* morph(const ModelMesh& mesh) {
    static std::vector<Vec3> positions;
    positions.assign(mesh.vertex_count, Vec3{});
    for (u32 i = 0; i < std::min(mesh.morph_count, PartMesh::morph_limit); ++i) {
        const f32 weight = pose_record->morph_weights[i];
        if (weight == 0) {
            continue;
        }
        const Vec3* const shape = mesh.morphs[i].get();
        for (u32 vertex = 0; vertex < mesh.vertex_count; ++vertex) {
            positions[vertex] += shape[vertex] * weight;
        }
    }
    return positions.data();
}

void store(u8* out, __m128 vector) {
    alignas(16) f32 numbers[4];
    _mm_store_ps(numbers, vector);
    std::memcpy(out, numbers, sizeof(Vec3));
}

/// The rows of a matrix, ready for many products.
struct Rows {
    __m128 x, y, z, place;

    explicit Rows(const Mat4& matrix)
        : x(_mm_loadu_ps(&matrix.rows[0].x)),
          y(_mm_loadu_ps(&matrix.rows[1].x)),
          z(_mm_loadu_ps(&matrix.rows[2].x)),
          place(_mm_loadu_ps(&matrix.rows[3].x)) {}

    void scale(f32 factor) {
        const __m128 factors = _mm_set1_ps(factor);
        x = _mm_mul_ps(x, factors);
        y = _mm_mul_ps(y, factors);
        z = _mm_mul_ps(z, factors);
        place = _mm_mul_ps(place, factors);
    }
    void add(const Rows& other) {
        x = _mm_add_ps(x, other.x);
        y = _mm_add_ps(y, other.y);
        z = _mm_add_ps(z, other.z);
        place = _mm_add_ps(place, other.place);
    }
    __m128 rotate(const Vec3& v) const {
        return _mm_add_ps(_mm_add_ps(_mm_mul_ps(_mm_set1_ps(v.x), x), _mm_mul_ps(_mm_set1_ps(v.y), y)),
                          _mm_mul_ps(_mm_set1_ps(v.z), z));
    }
};

/// Moves each vertex with its bones. Blending their matrices first takes one product where each bone would take one.
void skin(const ModelMesh& mesh, const Vec3* positions, const Vec3* normals, u8* vertices) {
    const Mat4* const bones = pose_record->bones.get();
    const u8* const counts = mesh.bone_counts.get();
    for (u32 i = 0; i < mesh.vertex_count; ++i, vertices += mesh.vertex_size) {
        const u8* const indices = mesh.bones.get()[i];
        const f32* const weights = mesh.weights.get()[i];
        Rows blended(bones[indices[0]]);
        blended.scale(counts[i] ? weights[0] : 0);
        for (u32 k = 1; k < counts[i]; ++k) {
            Rows bone(bones[indices[k]]);
            bone.scale(weights[k]);
            blended.add(bone);
        }
        store(vertices + mesh.position_offset, _mm_add_ps(blended.rotate(positions[i]), blended.place));
        if (normals) {
            store(vertices + mesh.normal_offset, blended.rotate(normals[i]));
        }
    }
}

/// Writes the vertices anew when the mesh has a face or bones that move.
void bend(const ModelMesh& mesh, u8* vertices) {
    const u32 format = mesh.stages->format;
    const bool has_morphs = (format & StageList::morph_targets) && pose_record->morph_weights;
    const bool has_bones = (format & StageList::bone_weights) && pose_record->bones;
    if (!has_morphs && !has_bones) {
        return;
    }
    const Vec3* const positions = has_morphs ? morph(mesh) : mesh.rest_positions.get();
    if (has_bones) {
        skin(mesh, positions, format & StageList::normals ? mesh.rest_normals.get() : nullptr, vertices);
        return;
    }
    for (u32 i = 0; i < mesh.vertex_count; ++i) {
        std::memcpy(vertices + i * mesh.vertex_size + mesh.position_offset, &positions[i], sizeof(Vec3));
    }
}

/// What Direct3D calls the kinds of primitives in model files: points, lines, a line strip, triangles, a triangle
/// strip.
enum Direct3dType : u32 { triangle_list = 5, triangle_strip = 6 };
constexpr std::array<u32, 5> usual_types = {1, 2, 4, triangle_list, triangle_strip};
std::array<u32, 5> types_of_kinds = usual_types;

/// The type that a piece of the game's own code hands over last before it draws; 0 when there is none.
u32 type_drawn_by(u32 place) {
    constexpr u32 longest_way = 32;  // instructions
    u32 type = 0;
    guest::Instruction instruction;
    for (u32 i = 0; i < longest_way && guest::decode(place, instruction); ++i, place += instruction.info.length) {
        const auto category = instruction.info.meta.category;
        if (category == ZYDIS_CATEGORY_CALL || category == ZYDIS_CATEGORY_UNCOND_BR) {
            return type;
        }
        const ZydisDecodedOperand& operand = instruction.operands[0];
        if (category == ZYDIS_CATEGORY_PUSH && operand.type == ZYDIS_OPERAND_TYPE_IMMEDIATE &&
            std::ranges::count(usual_types, operand.imm.value.u)) {
            type = static_cast<u32>(operand.imm.value.u);
        }
    }
    return 0;
}

/// The game's table tells which kind is which. Other titles have none, and the usual order.
void learn_types() {
    constexpr Ptr<const u32> places{0x1900F0};
    std::array<u32, 5> types;
    std::ranges::transform(items(places, types.size()), types.begin(), type_drawn_by);
    const bool is_sound = std::ranges::is_permutation(types, usual_types);
    if (is_sound) {
        types_of_kinds = types;
    }
    if (*places) {
        std::fprintf(stderr, "[MODEL] the kinds of primitives are %u %u %u %u %u%s\n", types[0], types[1], types[2],
                     types[3], types[4], is_sound ? "" : ": the usual order is taken");
    }
}

void draw(const ModelMesh& mesh) {
    const u32 kind = mesh.primitive_kind, count = mesh.index_count;
    if (kind >= types_of_kinds.size()) {
        return;
    }
    const u32 type = types_of_kinds[kind];
    if (type == triangle_list || type == triangle_strip) {
        *drawn_triangle_count += type == triangle_strip ? std::max(count, 2u) - 2 : count / 3;
        *drawn_index_count += count;
    }
    if (!(mesh.stages->format & (StageList::bone_weights | StageList::morph_targets))) {
        hle::d3d_draw_indexed_vertices(type, count, mesh.indices);
        return;
    }
    // The next model with this mesh has it bent in another way, and must not wait until this one is drawn.
    const Ptr<void> vertices = hle::d3d_vertex_buffer_lock(mesh.vertices, hle::lock_no_overwrite);
    bend(mesh, vertices.as<u8>().get());
    hle::d3d_draw_indexed_vertices_from_memory(type, count, mesh.indices, mesh.vertex_count, vertices,
                                               mesh.vertex_size);
}

}  // namespace

GUEST_FUNCTION(sub_0018EF70, model_mesh_init);
void model_mesh_init() {
    *bone_palette = heap_new<Mat4>(SkeletonData::node_limit);
    *pose_record = {};
    learn_types();
}

GUEST_FUNCTION(sub_0018FA80, model_mesh_draw);
void model_mesh_draw(Ptr<ModelMesh> mesh, u32) {
    if (!mesh) {
        return;
    }
    StageList& stages = *mesh->stages;
    render_enable_lighting(stages.format & StageList::normals);
    const TitleLockScope lock(render_lock);
    texcoord_layers_apply(stages.count, Ptr<Ptr<TexCoordLayer>>::of(stages.stages[0]));
    render_bind_vertices(mesh->vertices, mesh->vertex_size, mesh->vertex_format);
    draw(*mesh);
    texcoord_layers_undo();
}

}  // namespace title
