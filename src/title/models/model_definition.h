// Holds a model as its text definition describes it, while the definition is read.
//
// The keyword handlers here and in models/model_grammar.h fill the records; the model loader makes a model of them
// and releases them. All of it lies in the heap's region for short-lived blocks.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/drawing/stage_list.h"
#include "title/files/grammar_parser.h"

namespace title {

struct MaterialLayer {
    static constexpr u32 texture_limit = 4;

    MaterialBlock block;  // without textures
    Ptr<char> texture_names[texture_limit];
};
static_assert(sizeof(MaterialLayer) == 100);

struct PartMesh {
    static constexpr u32 triangles = 3;  // a primitive kind
    static constexpr u32 bone_limit = 64;
    static constexpr u32 morph_limit = 32;
    static constexpr u32 vertex_limit = 0xFFFF;
    static constexpr u32 index_limit = 0xFFFF;  // of what is drawn; characters can bump into more

    u32 unknown_0;
    Ptr<StageList> stages;
    u32 primitive_kind;

    // An array for each thing that the file says of its vertices
    u32 vertex_count;
    Ptr<Vec3> positions;
    Ptr<Vec3> normals;
    Ptr<Vec4> colours;
    Ptr<Vec2> texture_coordinates[4];
    u32 bone_count;    // weights that each vertex has; 0: the part does not bend
    Ptr<f32> weights;  // those of the first vertex, those of the second one...

    u32 index_count;
    Ptr<u16> indices;  // three for each triangle
    u32 unknown_60[2];
    u32 morph_count;
    Ptr<Ptr<Vec3>> morphs;  // the vertices' positions in each other shape

    bool is_empty() const { return vertex_count == 0 || index_count == 0; }
    std::span<Vec3> all_positions() const { return items(positions, vertex_count); }
    std::span<u16> all_indices() const { return items(indices, index_count); }
};
static_assert(sizeof(PartMesh) == 76);

struct PartDef {
    enum Collision : u8 { no_collision = 1, forced_collision = 2 };
    static constexpr u32 layer_limit = 10;

    Ptr<PartMesh> mesh;
    u32 format;               // of its vertices, see StageList
    char stage_names[4][32];  // say which texture transform a stage gets
    Vec2 scroll_speeds[4];    // of the stages' textures
    u32 layer_count;
    s32 vertex;                 // the one that the file describes now; -1: none yet
    Ptr<MaterialLayer> layers;  // room for all; null before the first one
    u16 surface;                // what it is like to walk on
    u8 collision;
    u8 unknown_183;

    /// Whether the part is solid and drawn before those that show what lies behind them.
    bool is_opaque() const { return !layers || layers->block.destination_blend == 0; }
};
static_assert(sizeof(PartDef) == 184);

struct ModelDef {
    enum Flag : u32 { no_collision = 1, forced_collision = 2, no_drawing = 4 };
    static constexpr u32 part_limit = 0xFFFF;

    u32 part_count;
    u16 opaque_count;  // the first parts
    u16 begun_count;   // parts that the file has begun to describe
    u32 morph;         // the shape that the file describes now, from 1
    u32 morph_part;    // the next part in it
    Ptr<PartDef> parts;
    u32 flags;
    Vec3 half_extents;  // of the box around all vertices
    Vec3 centre;
    f32 radius;
    u32 has_collision;

    std::span<PartDef> all_parts() const { return items(parts, part_count); }
};
static_assert(sizeof(ModelDef) == 56);

/// Reads a definition file; null when there is none or it describes no model.
Ptr<ModelDef> model_definition_read(Ptr<char> file_name);

/// Frees a definition with all that it holds.
void model_definition_release(Ptr<ModelDef> model);

/// Takes the parts without triangles out of the model and frees them.
void model_definition_remove_empty_parts(ModelDef& model);

/// Free the arrays of a mesh that have a place for each vertex, or the morph targets among them.
void model_definition_clear_vertices(PartMesh& mesh);
void model_definition_clear_morphs(PartMesh& mesh);

// Handlers of the definition file's sections and keywords. Those that get no object do nothing.

Ptr<ModelDef> model_definition_begin(Ptr<Ptr<ModelDef>> slot);
void model_definition_end(Ptr<ModelDef> model);
void model_definition_set_part_count(Ptr<ModelDef> model, GrammarArguments arguments);
void model_definition_set_weights(Ptr<ModelDef> model, GrammarArguments arguments);
/// Returns the next part; null when the file has more parts than it announced.
Ptr<PartDef> model_definition_begin_part(Ptr<ModelDef> model);
void model_definition_add_layer(Ptr<PartDef> part, GrammarArguments arguments);

/// What the name of a part's texture stage can be: it says how the texture lies on the part.
inline constexpr Text scrolling_stage{0x20F4A0, "transform"};
inline constexpr Text projected_stage{0x20F4AC, "emissive"};
inline constexpr Text mirroring_stage{0x20F4B8, "spherical"};
inline constexpr Text ramp_stage{0x20F558, "shaded"};

}  // namespace title
