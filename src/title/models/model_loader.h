// Loads a model with its textures and collision shape, and frees it again.
//
// A model comes from its compiled file when there is one, else from its text definition. Models are asset files: the
// resource loader calls these functions.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"

namespace title {

struct CollisionTree;
struct ModelMesh;
struct PartDef;
struct ResourceRecord;
struct StageList;

struct ModelMaterial {
    Ptr<ResourceRecord> textures[4];
    MaterialBlock block;  // gets the textures when it is drawn
};
static_assert(sizeof(ModelMaterial) == 100);

struct ModelPart {
    u32 material_count;
    Ptr<StageList> stages;
    Vec2 scroll_speeds[4];  // of the stages' textures
    Ptr<ModelMaterial> materials;
    Ptr<ModelMesh> mesh;
};
static_assert(sizeof(ModelPart) == 48);

struct ModelResource {
    u32 flags;  // as in the definition
    u16 part_count;
    u16 opaque_count;  // the first parts
    Ptr<ModelPart> parts;
    Ptr<CollisionTree> collision;  // null: nothing bumps into the model
    Vec3 centre;                   // of the box around all vertices
    u32 unknown_28;
    f32 radius;
    Vec3 half_extents;
    Ptr<Ptr<void>> collision_blocks;  // the heap blocks in which a stored tree lies, and null
};
static_assert(sizeof(ModelResource) == 52);

/// Loads the model with the name of its definition file; null when there is none.
Ptr<ModelResource> model_loader_load(Ptr<char> name);
void model_loader_release(Ptr<char> name, Ptr<ModelResource> model);

// Steps of the loading that the title's code can also reach.

/// Makes the list of texture transforms that a part's stage names ask for.
Ptr<StageList> model_loader_create_stages(PartDef& part);

/// Gives a part its materials, with their textures.
void model_loader_bind_textures(Ptr<PartDef> definition, Ptr<ModelPart> part);

}  // namespace title
