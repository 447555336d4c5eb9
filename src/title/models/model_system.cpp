// Registers what the model system consists of.
#include "title/models/model_system.h"

#include <initializer_list>

#include "title/drawing/texcoord_layer.h"
#include "title/files/grammar_parser.h"
#include "title/files/resource_cache.h"
#include "title/models/model_grammar.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/models/model_mesh.h"
#include "title/models/model_renderer.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

namespace {

constexpr Ptr<u32> start_count{0x36D938};
constexpr Ptr<bool> transforms_in_force{0x369624};
constexpr Ptr<u32> record_count_kept{0x36D91C};
constexpr Ptr<Ptr<void>> records{0x36D8FC};

constexpr Ptr<char> model_extension{0x20F8AC};

struct Keyword {
    u32 name;  // address of the text
    AnyCallback handler;
};

Ptr<GrammarSection> add_section(Ptr<GrammarSection> parent, u32 name, AnyCallback open, AnyCallback close,
                                std::initializer_list<Keyword> keywords) {
    const Ptr<GrammarSection> section = grammar_section_add(parent, Ptr<char>{name}, open, close);
    for (const Keyword& keyword : keywords) {
        grammar_keyword_add(section, Ptr<char>{keyword.name}, keyword.handler);
    }
    return section;
}

void add_model_grammar() {
    *model_section = add_section(nullptr, 0x20F8A4, model_definition_begin, model_definition_end,
                                 {{0x20F89C, model_definition_set_part_count},
                                  {0x20F890, model_definition_set_weights},
                                  {0x20F884, model_grammar_read_include},
                                  {0x20F874, model_grammar_read_no_collision},
                                  {0x20DF58, model_grammar_read_no_drawing},
                                  {0x20F868, nullptr},
                                  {0x20F85C, nullptr}});
    const auto part = add_section(*model_section, 0x20F850, model_definition_begin_part, empty_handler,
                                  {{0x204320, empty_handler},
                                   {0x204BE4, model_definition_add_layer},
                                   {0x20F83C, empty_handler},
                                   {0x20F4AC, model_grammar_read_layer_colour},
                                   {0x20F82C, model_grammar_read_part_flags},
                                   {0x20F820, model_grammar_read_layer_operations},
                                   {0x20F818, model_grammar_read_texture_clamping},
                                   {0x20F810, model_grammar_read_scroll_speeds},
                                   {0x20F804, model_grammar_read_layer_blending},
                                   {0x20F874, model_grammar_read_part_no_collision},
                                   {0x20F7F8, model_grammar_read_part_surface},
                                   {0x20F7EC, model_grammar_read_triangle_count},
                                   {0x20F7E0, model_grammar_read_vertex_count},
                                   {0x20F7D4, model_grammar_read_layer_culling},
                                   {0x20F7C8, model_grammar_read_constant_alpha}});
    const auto vertices = add_section(part, 0x20F7BC, model_grammar_begin_vertex_list, nullptr, {});
    add_section(vertices, 0x20DF10, model_grammar_begin_vertex, nullptr,
                {{0x20D984, model_grammar_read_vertex_position},
                 {0x20F7B4, model_grammar_read_vertex_normal},
                 {0x20F7AC, model_grammar_read_vertex_colour},
                 {0x20F7A8, model_grammar_read_vertex_uv_0},
                 {0x20F7A4, model_grammar_read_vertex_uv_1},
                 {0x20F7A0, model_grammar_read_vertex_uv_2},
                 {0x20F79C, model_grammar_read_vertex_uv_3},
                 {0x20F794, model_grammar_read_vertex_weights}});
    add_section(part, 0x20F788, model_grammar_begin_triangle_list, nullptr, {{0x20F780, model_grammar_read_triangle}});
}

void add_morph_grammar() {
    *morph_section = add_section(nullptr, 0x20F774, grammar_pass_parent, nullptr,
                                 {{0x204320, empty_handler}, {0x20DA00, model_grammar_read_morph_count}});
    const auto target = add_section(*morph_section, 0x20F774, model_grammar_begin_morph_target, nullptr, {});
    add_section(target, 0x20F7BC, model_grammar_begin_morph_part, nullptr,
                {{0x20D984, model_grammar_read_morph_position}});
}

void make_texture_transforms() {
    // Turns the direction in which a surface mirrors into a place on the texture.
    const f32 half = *Ptr<const f32>{0x1FABAC}, minus_half = *Ptr<const f32>{0x1FB5A8};
    const Mat4 mirroring{{{half, 0, 0, 0}, {0, minus_half, 0, 0}, {0, 0, 0, 1}, {half, half, 1, 1}}};
    *mirroring_transform = texcoord_layer_create(4);
    texcoord_layer_set_matrix(*mirroring_transform, mirroring);
    *projected_transform = texcoord_layer_create(2);
    for (u32 stage = 0; stage < 4; ++stage) {
        scrolling_transforms[stage] = texcoord_layer_create(0);
    }
    *ramp_transform = texcoord_layer_create(7);
}

}  // namespace

GUEST_FUNCTION(sub_00170210, model_system_start)
u32 model_system_start(u32 record_count) {
    if (*start_count == 0) {
        resource_cache_start();
        light_node_register();
        model_mesh_init();
        *transforms_in_force = false;
        *model_node_type = node_type_register(
            {.draw = model_renderer_draw, .destroy = model_instance_destroy, .bounds = model_instance_grow_bounds});
        resource_type_register(model_extension, model_loader_load, model_loader_release);
        add_model_grammar();
        add_morph_grammar();
        make_texture_transforms();
        if (record_count) {
            constexpr u32 record_size = 80;
            *record_count_kept = record_count;
            *records = heap_new<u8[record_size]>(record_count);
        }
    }
    return ++*start_count;
}

}  // namespace title
