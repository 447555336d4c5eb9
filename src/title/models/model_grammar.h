// Reads the text form of a model file, keyword by keyword, into parts, vertices, triangles, layers and morph targets.
//
// These are the handlers of the grammar that model_system registers, besides those of models/model_definition.h. They
// do nothing without an object, and with too few arguments; what has no place in the records is left out.
#pragma once

#include "title/models/model_definition.h"

namespace title {

// Of a model

/// Reads the morph targets of another file into the model.
void model_grammar_read_include(Ptr<ModelDef> model, GrammarArguments arguments);
void model_grammar_read_no_collision(Ptr<ModelDef> model, GrammarArguments arguments);
void model_grammar_read_no_drawing(Ptr<ModelDef> model, GrammarArguments arguments);

// Of a part

/// Lists of words that set the part's flags and the names of its texture stages.
void model_grammar_read_part_flags(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_scroll_speeds(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_part_no_collision(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_part_surface(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_triangle_count(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_count(Ptr<PartDef> part, GrammarArguments arguments);

// Of a part's first material layer, when it has one

void model_grammar_read_constant_alpha(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_layer_colour(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_layer_operations(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_texture_clamping(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_layer_blending(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_layer_culling(Ptr<PartDef> part, GrammarArguments arguments);

// Of a part's vertices and triangles

Ptr<PartDef> model_grammar_begin_vertex_list(Ptr<PartDef> part);
Ptr<PartDef> model_grammar_begin_vertex(Ptr<PartDef> part);
void model_grammar_read_vertex_position(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_normal(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_colour(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_uv_0(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_uv_1(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_uv_2(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_uv_3(Ptr<PartDef> part, GrammarArguments arguments);
void model_grammar_read_vertex_weights(Ptr<PartDef> part, GrammarArguments arguments);
Ptr<PartDef> model_grammar_begin_triangle_list(Ptr<PartDef> part);
void model_grammar_read_triangle(Ptr<PartDef> part, GrammarArguments arguments);

// Of the morph targets of a whole model: a position for each vertex of each part

void model_grammar_read_morph_count(Ptr<ModelDef> model, GrammarArguments arguments);
Ptr<ModelDef> model_grammar_begin_morph_target(Ptr<ModelDef> model);
Ptr<Vec3> model_grammar_begin_morph_part(Ptr<ModelDef> model);
void model_grammar_read_morph_position(Ptr<Vec3> positions, GrammarArguments arguments);

inline constexpr Text name_keyword{0x204320, "name"};
inline constexpr Text position_keyword{0x20D984, "at"};
inline constexpr Text no_drawing_keyword{0x20DF58, "invisible"};

}  // namespace title
