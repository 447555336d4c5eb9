// Makes the buffers that the drawing of meshes works in.
#include "title/models/model_mesh.h"

#include <cstring>

#include "title/system/heap.h"

namespace title {

static constexpr u32 bone_limit = 64;
static constexpr u32 pose_record_size = 320;

static constexpr Ptr<Ptr<Vec3>> bent_positions{0x374BD8};
static constexpr Ptr<Ptr<Vec3>> bent_normals{0x374E4C};
static constexpr Ptr<Ptr<Mat4>> bones{0x374BD0};
static constexpr Ptr<u8> pose_record{0x374BE0};

GUEST_FUNCTION(sub_0018EF70, model_mesh_init)
void model_mesh_init() {
    *bent_positions = heap_new<Vec3>(ModelMesh::bending_vertex_limit);
    *bent_normals = heap_new<Vec3>(ModelMesh::bending_vertex_limit);
    *bones = heap_new<Mat4>(bone_limit);
    std::memset(pose_record.get(), 0, pose_record_size);
}

}  // namespace title
