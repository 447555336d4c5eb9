// Bends a mesh to its skeleton and facial shapes and draws it.
#pragma once

#include "guest/guest.h"

namespace hle {
struct GraphicsResource;
}

namespace title {

struct StageList;

struct ModelMesh {
    u16 vertex_count;
    u16 index_count;
    Ptr<hle::GraphicsResource> vertices;
    u32 unknown_8[7];
    Ptr<StageList> stages;
    u32 vertex_format;  // as the graphics library has it
    u32 vertex_size;
    u32 primitive_kind;

    // What bends with a skeleton; null for others. Each vertex follows up to four bones.
    Ptr<Vec3> rest_positions;
    Ptr<Vec3> rest_normals;
    Ptr<u8> bone_counts;
    Ptr<u8[4]> bones;
    Ptr<f32[4]> weights;

    // Where things lie in a vertex
    u32 position_offset;
    u32 normal_offset;
    u32 colour_offset;
    u32 texture_offsets[4];

    u32 morph_count;
    Ptr<Ptr<Vec3>> morphs;  // the vertices' positions in each other shape
    u32 unknown_108;
    Ptr<void> unknown_112;  // freed with the mesh
    u32 unknown_116;
    Ptr<u16> indices;
    Ptr<void> unknown_124[2];  // freed with the mesh
};
static_assert(sizeof(ModelMesh) == 132);

/// Makes the buffers that the drawing of all meshes needs.
void model_mesh_init();

/// Draws a mesh, bent as the pose record says; null draws nothing.
void model_mesh_draw(Ptr<ModelMesh> mesh, u32 unused);

/// Skinning matrices of the model that is drawn, one for each bone.
inline constexpr Ptr<Ptr<Mat4>> bone_palette{0x374BD0};

}  // namespace title
