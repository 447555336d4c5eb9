// Reads the text form of a model file, keyword by keyword, into parts, vertices, triangles, layers and morph targets.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores a float into the first layer's constant-alpha word (+80); does nothing without a layer block.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_constant_alpha{0x0016E380};

/// Stores four numbers as the colour of the part's first layer; does nothing without a layer block.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_layer_colour{0x0016E3A0};

/// Clears all part flags but skinned and morphed, then applies each comma-separated flag word, which sets flags or
/// texture stage names.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_part_flags{0x0016E410};

/// Translates the operation words of the first token into the first layer's two operation codes.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_layer_operations{
    0x0016E930};

/// Reads up to four pairs of numbers; a 0 sets the clamp bit of that texture slot and direction in the first layer.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_texture_clamping{
    0x0016EC60};

/// Stores up to four pairs of floats as the part's texture scroll speeds, one pair per stage.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_scroll_speeds{0x0016ECE0};

/// Sets the first layer's source and destination blend codes, and its alpha-test switch when a third word is given.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_layer_blending{0x0016ED30};

/// Takes the part out of the collision mesh (bit 1 of +182) when the number is not 0.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_part_no_collision{
    0x0016EED0};

/// Stores the part's 16-bit collision surface code.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_part_surface{0x0016EEF0};

/// Allocates the part's triangle index array for the declared number of triangles and empties it.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_triangle_count{0x0016EF10};

/// Stores the part's vertex count.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_count{0x0016EF50};

/// Translates one of three words into the first layer's culling mode (2, 0 or 1); other words do nothing.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_layer_culling{0x0016EF80};

/// Opens a vertex list: sets the part's vertex cursor to -1 and returns the part.
inline constexpr Original<Ptr<PartDef>(Ptr<PartDef> part)> model_grammar_begin_vertex_list{0x0016F000};

/// Opens a vertex: moves the part's vertex cursor on by one and returns the part.
inline constexpr Original<Ptr<PartDef>(Ptr<PartDef> part)> model_grammar_begin_vertex{0x0016F010};

/// Stores the current vertex's position, allocating the position array at vertex 0.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_position{
    0x0016F020};

/// Stores the current vertex's normal at unit length, allocating the normal array at vertex 0.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_normal{0x0016F0B0};

/// Stores the current vertex's colour with each component held within 0.0 to 1.0.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_colour{0x0016F160};

/// Stores the current vertex's texture coordinates of set 0.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_uv_0{0x0016F210};

/// Stores the current vertex's texture coordinates of set 1.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_uv_1{0x0016F280};

/// Stores the current vertex's texture coordinates of set 2.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_uv_2{0x0016F2F0};

/// Stores the current vertex's texture coordinates of set 3.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_uv_3{0x0016F360};

/// Stores the current vertex's bone weights, as many as the part declares and the line gives.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_vertex_weights{0x0016F3D0};

/// Opens the triangle list: empties the part's index array and returns the part.
inline constexpr Original<Ptr<PartDef>(Ptr<PartDef> part)> model_grammar_begin_triangle_list{0x0016F460};

/// Appends one triangle of three 16-bit vertex indices to the part.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> tokens)> model_grammar_read_triangle{0x0016F470};

/// Parses the named file into the same model when that file can be opened.
inline constexpr Original<void(Ptr<ModelDef> model, Ptr<Ptr<char>> tokens)> model_grammar_read_include{0x0016F4D0};

/// Marks the whole model as not colliding (model flag 1) when the number is not 0.
inline constexpr Original<void(Ptr<ModelDef> model, Ptr<Ptr<char>> tokens)> model_grammar_read_no_collision{0x0016F500};

/// Marks the model as never drawn (model flag 4) when the number is not 0.
inline constexpr Original<void(Ptr<ModelDef> model, Ptr<Ptr<char>> tokens)> model_grammar_read_no_drawing{0x0016F520};

/// Allocates the declared number of morph position arrays for every part and marks the parts as morphed.
inline constexpr Original<void(Ptr<ModelDef> model, Ptr<Ptr<char>> tokens)> model_grammar_read_morph_count{0x0016F550};

/// Opens the next morph target, restarts its part cursor and returns the model.
inline constexpr Original<Ptr<ModelDef>(Ptr<ModelDef> model)> model_grammar_begin_morph_target{0x0016F630};

/// Takes the next part and returns its position array for the current morph target.
inline constexpr Original<Ptr<Vec3>(Ptr<ModelDef> model)> model_grammar_begin_morph_part{0x0016F650};

/// Stores one vertex position, given by index, in the morph position array.
inline constexpr Original<void(Ptr<Vec3> positions, Ptr<Ptr<char>> tokens)> model_grammar_read_morph_position{
    0x0016F680};

}  // namespace title
