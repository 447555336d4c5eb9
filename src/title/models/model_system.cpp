// Registers what the model system consists of.
#include "title/models/model_system.h"

#include <initializer_list>

#include "title/drawing/texcoord_layer.h"
#include "title/files/grammar_parser.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/animation_file.h"
#include "title/models/animation/node_attachment.h"
#include "title/models/animation/pose_blend.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/animation/track_player.h"
#include "title/models/animation/transform_track.h"
#include "title/models/model_grammar.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/models/model_mesh.h"
#include "title/models/model_renderer.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Sets up what is needed to load, pose and draw models: node and object types with their handlers,
// loaders by file extension, the grammar of the text files, shared texture layers and the pose
// cache. There are two starts, one for models and one for posing, each with a counter of its own;
// only the first call of each does the work, and later ones just count. A grammar is built from
// the outside in, since each inner section needs the handle of the one around it. The handles that
// loaders need later go into globals, the others stay local.
constexpr Ptr<u32> start_count{0x36D938};
// This and the pointer below are set by the first start only, and only when it asks for records.
constexpr Ptr<u32> record_count_kept{0x36D91C};
constexpr Ptr<Ptr<void>> records{0x36D8FC};

constexpr Text bone_count_keyword{0x20F890, "bones"};  // weights of each vertex; in a skeleton file the number of nodes
constexpr Text vertex_list_section_name{0x20F7BC, "vertices"};  // also the parts of a morph target

// The sections nest as model, part, vertices and vertex, with triangles directly under the part.
// Each definition names its parent, the word that opens it, what runs at its beginning and end,
// and the keywords allowed inside with their handlers.
void add_model_grammar() {
    // One word with two handlers: which of them runs depends on whether it stands in the model or
    // in a part.
    constexpr Text no_collision_keyword{0x20F874, "intangible"};  // of a model or a part
    constexpr Text clamping_keyword{0x20F818, "repeat"};          // a 0 clamps a texture in one direction
    *model_section =
        grammar_section_define(nullptr, Text{0x20F8A4, "model"}, model_definition_begin, model_definition_end,
                               {{Text{0x20F89C, "parts"}, model_definition_set_part_count},
                                {bone_count_keyword, model_definition_set_weights},
                                {Text{0x20F884, "include"}, model_grammar_read_include},
                                {no_collision_keyword, model_grammar_read_no_collision},
                                {no_drawing_keyword, model_grammar_read_no_drawing},
                                {Text{0x20F868, "author"}, nullptr},
                                {Text{0x20F85C, "version"}, nullptr}});
    // The handle is kept because both the vertex list and the triangle list hang from it.
    const auto part =
        grammar_section_define(*model_section, Text{0x20F850, "part"}, model_definition_begin_part, empty_handler,
                               {{name_keyword, empty_handler},
                                {Text{0x204BE4, "textures"}, model_definition_add_layer},
                                {Text{0x20F83C, "remark"}, empty_handler},
                                {projected_stage, model_grammar_read_layer_colour},
                                {Text{0x20F82C, "has"}, model_grammar_read_part_flags},
                                {Text{0x20F820, "combine"}, model_grammar_read_layer_operations},
                                {clamping_keyword, model_grammar_read_texture_clamping},
                                {Text{0x20F810, "scroll"}, model_grammar_read_scroll_speeds},
                                {Text{0x20F804, "blend"}, model_grammar_read_layer_blending},
                                {no_collision_keyword, model_grammar_read_part_no_collision},
                                {Text{0x20F7F8, "surface"}, model_grammar_read_part_surface},
                                {Text{0x20F7EC, "faces"}, model_grammar_read_triangle_count},
                                {Text{0x20F7E0, "points"}, model_grammar_read_vertex_count},
                                {Text{0x20F7D4, "hide"}, model_grammar_read_layer_culling},
                                {Text{0x20F7C8, "opacity"}, model_grammar_read_constant_alpha}});
    // Has no keywords of its own; all data stands in the vertex sections inside it.
    const auto vertices =
        grammar_section_define(part, vertex_list_section_name, model_grammar_begin_vertex_list, nullptr, {});
    // Each element of a vertex has its own keyword and handler, down to one for each of the four
    // texture sets.
    grammar_section_define(vertices, Text{0x20DF10, "vertex"}, model_grammar_begin_vertex, nullptr,
                           {{position_keyword, model_grammar_read_vertex_position},
                            {Text{0x20F7B4, "normal"}, model_grammar_read_vertex_normal},
                            {Text{0x20F7AC, "colour"}, model_grammar_read_vertex_colour},
                            {Text{0x20F7A8, "uv0"}, model_grammar_read_vertex_uv_0},
                            {Text{0x20F7A4, "uv1"}, model_grammar_read_vertex_uv_1},
                            {Text{0x20F7A0, "uv2"}, model_grammar_read_vertex_uv_2},
                            {Text{0x20F79C, "uv3"}, model_grammar_read_vertex_uv_3},
                            {Text{0x20F794, "weights"}, model_grammar_read_vertex_weights}});
    // A sibling of the vertex list, not a child, so its parent is the part.
    grammar_section_define(part, Text{0x20F788, "triangles"}, model_grammar_begin_triangle_list, nullptr,
                           {{Text{0x20F780, "corners"}, model_grammar_read_triangle}});
}

// Two levels open with the same word: the outer section holds the count, and each one inside it is
// a target. The parent tells them apart, so the inner one must be defined under the outer.
void add_morph_grammar() {
    constexpr Text morph_section_name{0x20F774, "morph"};  // also each target in it
    *morph_section = grammar_section_define(
        nullptr, morph_section_name, grammar_pass_parent, nullptr,
        {{name_keyword, empty_handler}, {Text{0x20DA00, "count"}, model_grammar_read_morph_count}});
    const auto target =
        grammar_section_define(*morph_section, morph_section_name, model_grammar_begin_morph_target, nullptr, {});
    // Opens with the same word as the vertex list of a model but takes positions directly, without
    // a section for each vertex. A target has nothing else to offer: no normals, colours or
    // texture coordinates.
    grammar_section_define(target, vertex_list_section_name, model_grammar_begin_morph_part, nullptr,
                           {{position_keyword, model_grammar_read_morph_position}});
}

// Creates the layers once, to be shared by all models. The number given to each at its creation
// differs with its use, while the four scrolling ones are alike.
void make_texture_transforms() {
    // Turns the direction in which a surface mirrors into a place on the texture.
    const f32 half = Number{0x1FABAC, 0.5}, minus_half = Number{0x1FB5A8, -0.5};
    // Halves x and y and moves them by a half, with y turned round, so -1 to 1 becomes 0 to 1. The
    // direction (0, 0, 1) falls on the middle of the texture at (0.5, 0.5), and x = 1, y = 1 on
    // (1, 0).
    const Mat4 mirroring{{{half, 0, 0, 0}, {0, minus_half, 0, 0}, {0, 0, 0, 1}, {half, half, 1, 1}}};
    *mirroring_transform = texcoord_layer_create(4);
    // This matrix does not depend on the model or the camera, so it can be set here; those of the
    // projected and ramp layers are set by the renderer.
    texcoord_layer_set_matrix(*mirroring_transform, mirroring);
    *projected_transform = texcoord_layer_create(2);
    // A layer for each of four stages, so that every stage can carry a shift of its own.
    for (u32 stage = 0; stage < 4; ++stage) {
        scrolling_transforms[stage] = texcoord_layer_create(0);
    }
    *ramp_transform = texcoord_layer_create(7);
}

constexpr Text node_section_name{0x20F910, "bone"};  // in skeleton and animation files

// Must be there before the first skeleton file is read. The names of nodes are kept here, whereas
// the names of a model's parts go to the empty handler.
void add_skeleton_grammar() {
    *skeleton_section = grammar_section_define(nullptr, skeleton_section_name, skeleton_file_begin, skeleton_file_end,
                                               {{bone_count_keyword, skeleton_file_read_node_count}});
    // A node gives its rest matrix and the inverse as separate entries, each with its own handler.
    grammar_section_define(*skeleton_section, node_section_name, skeleton_file_begin_node, nullptr,
                           {{name_keyword, grammar_copy_name},
                            {node_parent_keyword, skeleton_file_read_node_parent},
                            {Text{0x20F904, "rest"}, skeleton_file_read_bind_matrix},
                            {Text{0x20F8F4, "inverse"}, skeleton_file_read_inverse_bind}});
}

// Nests as animation, node and key. The node section opens with the same word as in a skeleton
// file, but it is a separate section with other keywords, which the parent keeps apart.
void add_animation_grammar() {
    constexpr Text rigid_keyword{0x20F8D0, "rigid"};      // 1: the node's keys have no scale or shear
    constexpr Text skip_track_keyword{0x2091E0, "none"};  // the node gets no track
    *animation_section =
        grammar_section_define(nullptr, Text{0x20F8E4, "animation"}, animation_file_begin, animation_file_end,
                               {{key_count_keyword, animation_file_read_key_count}});
    // Unlike the nodes of a skeleton, these have a handler for their end as well, which runs once
    // the keys inside have been read.
    const auto node = grammar_section_define(
        *animation_section, node_section_name, animation_file_begin_node, animation_file_end_node,
        {{rigid_keyword, animation_file_read_rigid}, {skip_track_keyword, animation_file_read_skip}});
    grammar_section_define(node, Text{0x20F8C4, "key"}, grammar_pass_parent, nullptr,
                           {{key_matrix_keyword, animation_file_read_key_matrix}});
}

// Fills a list with entries that each own room for one pose. Everything is allocated up front, so
// the count given here bounds the cache. The lock is created last, so nothing may use the cache
// before this function is done.
void make_pose_cache(u32 count) {
    constexpr u32 pose_alignment = 64;
    const auto head = pose_cache_head.as<ListHead>();
    // The empty list is closed first, with head and tail pointing to each other, because inserting
    // an entry relies on both ends being there.
    head->first = pose_cache_tail;
    *pose_cache_tail = {nullptr, head, nullptr};
    for (u32 i = 0; i < count; ++i) {
        const auto entry = heap_new<PoseCacheEntry>();
        // An entry that gets no memory is skipped, which leaves a smaller cache instead of a
        // failed start.
        if (entry) {
            // Each block has room for the largest number of nodes, so an entry can be used again
            // for another skeleton without a new allocation.
            entry->pose = heap_allocate(SkeletonData::node_limit * sizeof(PoseMatrix), pose_alignment).as<PoseMatrix>();
            list_node_insert(*head, entry->recency_link, entry);
        }
    }
    *pose_cache_lock = title_lock_create();
}

}  // namespace

// Returns the number of starts so far: 1 for the first call, 2 for the second. The argument
// matters only in the first call; a different count in a later one changes nothing.
GUEST_FUNCTION(sub_00170210, model_system_start);
u32 model_system_start(u32 record_count) {
    if (*start_count == 0) {
        // Comes first, as the resource type for models is registered further down.
        resource_cache_start();
        light_node_register();
        model_mesh_init();
        *transforms_in_force = false;
        *model_node_type = node_type_register(
            {.draw = model_renderer_draw, .destroy = model_instance_destroy, .bounds = model_instance_grow_bounds});
        resource_type_register(Text{0x20F8AC, "mdl"}, model_loader_load, model_loader_release);
        // The grammar and the layers follow the registration of the loader, so no model may be
        // loaded until this function has returned.
        add_model_grammar();
        add_morph_grammar();
        make_texture_transforms();
        // A count of 0 leaves the array unmade. Otherwise 100 records take 8000 bytes.
        if (record_count) {
            constexpr u32 record_size = 80;
            *record_count_kept = record_count;
            *records = heap_new<u8[record_size]>(record_count);
        }
    }
    return ++*start_count;
}

// Separate from the count of model_system_start, so either part can be started without the other.
constexpr Ptr<u32> posing_start_count{0x36D96C};

GUEST_FUNCTION(sub_00172A50, model_system_start_posing);
void model_system_start_posing(u32 pose_count) {
    // The count rises even when there is nothing left to do. The first call sees the old value 0
    // and goes on; all others return here, and their pose count has no effect.
    if ((*posing_start_count)++ != 0) {
        return;
    }
    // Called by both starts, so that their order does not matter; it has to bear being called
    // twice.
    resource_cache_start();
    *pose_object_type = typed_object_register_type({.evaluate = pose_object_evaluate,
                                                    .last_frame = pose_animation_get_last_key,
                                                    .release_member = pose_animation_destroy,
                                                    .release_object = pose_object_destroy});
    *node_attachment_type = typed_object_register_type({.place_frame = node_attachment_update_frame,
                                                        .last_frame = node_attachment_get_last_key,
                                                        .release_member = track_player_release_member});
    // Each file type needs its loader and its grammar; skeletons and animations get them in turn,
    // in the same way.
    resource_type_register(skeleton_extension, skeleton_file_load, skeleton_file_release);
    add_skeleton_grammar();
    resource_type_register(Text{0x20F8C0, "anm"}, animation_file_load, animation_file_release);
    add_animation_grammar();
    // Sets how many poses can be kept at a time.
    make_pose_cache(pose_count);
}

}  // namespace title
