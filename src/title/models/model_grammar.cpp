// The handlers, in the order of the header.
#include "title/models/model_grammar.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "title/files/file_path.h"
#include "title/files/grammar_parser.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

void log(const char* message) {
    std::fprintf(stderr, "[MODEL] %s\n", message);
}

/// A word of the files and what it stands for.
struct Word {
    Ptr<const char> text;
    u32 code;
};

// "c0" has to stay first: model_grammar_read_layer_operations compares with entry 0 to give that
// word its special meaning. The order of the others does not matter, as each has its own code.
constexpr Word operation_words[] = {
    {Text{0x20F704, "c0"}, 0},   {Text{0x20F700, "c1"}, 1},   {Text{0x20F6F8, "c4"}, 4},   {Text{0x20F6F0, "c11"}, 11},
    {Text{0x20F6E8, "c2"}, 2},   {Text{0x20F6D8, "c5"}, 5},   {Text{0x20F6C8, "c6"}, 6},   {Text{0x20F6B8, "c7"}, 7},
    {Text{0x20F6AC, "c8"}, 8},   {Text{0x20F6A0, "c9"}, 9},   {Text{0x20F68C, "c10"}, 10}, {Text{0x20F680, "c12"}, 12},
    {Text{0x20F66C, "c23"}, 23}, {Text{0x20F65C, "c15"}, 15}, {Text{0x20F648, "c16"}, 16}, {Text{0x20F634, "c18"}, 18},
    {Text{0x20F61C, "c19"}, 19}, {Text{0x20F608, "c20"}, 20}, {Text{0x20F5EC, "c22"}, 22}, {Text{0x20F5DC, "c24"}, 24},
    {Text{0x20F5D0, "c25"}, 25},
};

// Codes 0 and 1 have a meaning in the code too: "all" with "nothing" makes a layer write depth,
// and a destination of 0 makes the part opaque for PartDef::is_opaque.
constexpr Word blend_words[] = {
    {Text{0x20F75C, "nothing"}, 0},  {Text{0x20F758, "all"}, 1},      {Text{0x20F74C, "colour"}, 2},
    {Text{0x20F73C, "1-colour"}, 3}, {Text{0x20F730, "alpha"}, 4},    {Text{0x20F724, "1-alpha"}, 5},
    {Text{0x20F718, "ground"}, 6},   {Text{0x20F708, "1-ground"}, 7},
};

constexpr Word culling_words[] = {
    {Text{0x20F76C, "neither"}, MaterialBlock::cull_nothing},
    {Text{0x20F768, "bak"}, MaterialBlock::cull_normal},
    {Text{0x20F764, "fro"}, MaterialBlock::cull_reversed},
};

/// Words that name a part's texture stages, one for each stage.
struct StageWords {
    // The index of the matching word is the index of the stage.
    Ptr<char> texts[4];
    // Copied into the part's stage_names entry for that stage.
    Ptr<char> name;
    // Added to the part's vertex format; of the words below, those for scrolling ask for normals.
    u32 flags;
};

/// Part flags that say what the texture stages get: a word for each stage.
constexpr StageWords stage_words[] = {
    {{Text{0x20F5B4, "mirror0"}, Text{0x20F5AC, "mirror1"}, Text{0x20F5A4, "mirror2"}, Text{0x20F59C, "mirror3"}},
     mirroring_stage,
     0},
    {{Text{0x20F594, "scroll0"}, Text{0x20F58C, "scroll1"}, Text{0x20F584, "scroll2"}, Text{0x20F57C, "scroll3"}},
     scrolling_stage,
     StageList::normals},
    {{Text{0x20F56C, "ramp0"}, Text{0x20F560, "ramp1"}, Text{0x20F54C, "ramp2"}, Text{0x20F540, "ramp3"}},
     ramp_stage,
     0},
    {{Text{0x20F534, "cast0"}, Text{0x20F528, "cast1"}, Text{0x20F51C, "cast2"}, Text{0x20F510, "cast3"}},
     projected_stage,
     0},
};

// Each word sets its own bits, and the codes of a list are joined: "1uv, lit" gives 0x11. The
// group words set the same low bits as the uv words and one high bit more.
constexpr Word flag_words[] = {
    {Text{0x20F5C8, "1uv"}, 0x1},  // sets of texture coordinates
    {Text{0x20F5C4, "2uv"}, 0x2},           {Text{0x20F5C0, "3uv"}, 0x4},
    {Text{0x20F5BC, "4uv"}, 0x8},           {Text{0x20F578, "lit"}, 0x10},  // the vertices have normals
    {Text{0x20F508, "special"}, 0x80000},   {Text{0x20F500, "colours"}, 0x100000},
    {Text{0x20F4F8, "group1"}, 0x10000001},  // sets of texture coordinates, too
    {Text{0x20F4F0, "group2"}, 0x10000002}, {Text{0x20F4E8, "group3"}, 0x10000004},
    {Text{0x20F4E0, "group4"}, 0x10000008},
};

bool is_word(Ptr<const char> text, Ptr<const char> word) {
    return text_equals(text, word);
}

/// What the word stands for, or `fallback` when it is none of the words.
template <std::size_t count>
u32 find_code(const Word (&words)[count], Ptr<const char> text, u32 fallback) {
    // Callers pick the fallback to suit them: 0 adds no flag, while a setting's present value
    // leaves it unchanged when a word is unknown.
    const auto found = std::ranges::find_if(words, [&](const Word& word) { return is_word(text, word.text); });
    return found == std::end(words) ? fallback : found->code;
}

/// Calls `use` with each word of a list like "a, b".
template <class Use>
void for_each_word(Ptr<const char> list, const Use& use) {
    // One buffer serves all the words, so `use` must not keep the pointer after it returns.
    const GuestLocal<char[128]> word;
    for (std::string_view rest = list.get();;) {
        // With nothing but separators left, the search finds no position; the minimum then drops
        // the whole rest, and the loop ends.
        rest.remove_prefix(std::min(rest.find_first_not_of(" ,"), rest.size()));
        if (rest.empty()) {
            return;
        }
        // Commas alone end a word, so spaces within it stay: "a b, c" gives "a b" and "c".
        std::string_view text = rest.substr(0, rest.find(','));
        rest.remove_prefix(text.size());
        // Cuts the spaces before a comma: in "lit , 1uv" the piece "lit " has its last letter at
        // 2, so 3 characters stay. The piece begins with a character that is no space, so one is
        // always found. Longer words are cut to 127 characters to leave room for the terminator.
        text = text.substr(0, std::min(text.find_last_not_of(' ') + 1, sizeof(*word) - 1));
        (*word)[text.copy(*word, text.size())] = '\0';
        use(word.ptr().as<const char>());
    }
}

/// The first layer's material; null when the part has no layer.
MaterialBlock* first_material(Ptr<PartDef> part) {
    // The keywords that set a material go through here, so they have no effect before the part's
    // first layer is added, and later layers keep the block that model_definition_add_layer gave
    // them.
    return part && part->layers ? &part->layers->block : nullptr;
}

bool is_set(GrammarArguments arguments) {
    return grammar_read_integer(arguments[0]) != 0;
}

/// The place for `count` values of the vertex that is being read; null when there is none. The array is made by the
/// first vertex that says anything of the kind, and anew by each list of vertices.
template <class T>
T* vertex_place(Ptr<PartDef> part, Ptr<T>& array, u32 count = 1) {
    // Before the first vertex of a list, part->vertex is -1, which becomes 4294967295 here. That
    // is beyond any vertex count, as the limit is 65535, so nothing is stored.
    const u32 vertex = static_cast<u32>(part->vertex), vertex_count = part->mesh->vertex_count;
    if (vertex >= vertex_count) {
        return nullptr;
    }
    // The first vertex drops the array of an earlier list. A keyword given twice for vertex 0
    // starts its array again, too.
    if (vertex == 0) {
        heap_free(std::exchange(array, nullptr));
    }
    if (!array) {
        array = heap_new_temporary<T>(vertex_count * count);
    }
    // Values of one vertex lie together: with 3 values each, vertex 2 has places 6 to 8.
    return array ? &array[vertex * count] : nullptr;
}

/// Reads a value of the present vertex into its array and returns its place; null when there is none.
template <class T>
T* read_vertex(Ptr<PartDef> part, GrammarArguments arguments, Ptr<T>& array) {
    T value;
    // The value is read before a place is asked for, so one that cannot be read neither makes an
    // array nor drops the old one at vertex 0.
    T* const place = part && grammar_read_vector(arguments, value) ? vertex_place(part, array) : nullptr;
    if (place) {
        *place = value;
    }
    return place;
}

/// Vertex colours take the alpha value from a texture that has one, which the begin of its name tells.
void use_vertex_colours(PartDef& part) {
    // The layer has to be there already: without one there is no name to look at and the material
    // is left alone. Names are stored without folders, so the first letter is that of the file
    // itself.
    const Ptr<char> texture = part.layers ? part.layers->texture_names[0] : nullptr;
    if (texture && (*texture == 'A' || *texture == 'a')) {
        part.layers->block.alphas = MaterialBlock::texture_by_colour;
    }
}

}  // namespace

GUEST_FUNCTION(sub_0016F4D0, model_grammar_read_include);
void model_grammar_read_include(Ptr<ModelDef> model, GrammarArguments arguments) {
    // A file that does not exist is skipped without a message. The included file's section works
    // on this same model, whose parts must therefore exist by then.
    if (model && arguments[0] && file_path_exists(arguments[0])) {
        grammar_parse_section(arguments[0], *morph_section, model);
    }
}

GUEST_FUNCTION(sub_0016F500, model_grammar_read_no_collision);
void model_grammar_read_no_collision(Ptr<ModelDef> model, GrammarArguments arguments) {
    // A 0 leaves the flag as it is; the keyword can set it but not take it back.
    if (model && is_set(arguments)) {
        model->flags |= ModelDef::no_collision;
    }
}

GUEST_FUNCTION(sub_0016F520, model_grammar_read_no_drawing);
void model_grammar_read_no_drawing(Ptr<ModelDef> model, GrammarArguments arguments) {
    if (model && is_set(arguments)) {
        model->flags |= ModelDef::no_drawing;
    }
}

// Replaces the flags of the part. Each word is looked up among the stage words first and then
// among the flags; one found in neither changes nothing.
GUEST_FUNCTION(sub_0016E410, model_grammar_read_part_flags);
void model_grammar_read_part_flags(Ptr<PartDef> part, GrammarArguments arguments) {
    if (!part) {
        return;
    }
    // Weights and morph targets are announced for the whole model and set in each part by other
    // handlers, so these bits must survive here.
    part->format &= StageList::bone_weights | StageList::morph_targets;
    const auto use = [&](Ptr<const char> word) {
        for (const StageWords& words : stage_words) {
            for (u32 stage = 0; stage < std::size(words.texts); ++stage) {
                if (is_word(word, words.texts[stage])) {
                    // For "scroll1", stage 1 gets the name "transform", and the format gets the
                    // normals flag.
                    std::snprintf(part->stage_names[stage], sizeof(part->stage_names[stage]), "%s", words.name.get());
                    part->format |= words.flags;
                    // Leaves the lambda alone, so the words that follow are still read.
                    return;
                }
            }
        }
        part->format |= find_code(flag_words, word, 0);
        if (is_word(word, Text{0x20F500, "colours"})) {
            use_vertex_colours(*part);
        }
    };
    // Words may come as separate arguments, as one list with commas, or both.
    for (; *arguments; ++arguments) {
        for_each_word(*arguments, use);
    }
}

GUEST_FUNCTION(sub_0016ECE0, model_grammar_read_scroll_speeds);
void model_grammar_read_scroll_speeds(Ptr<PartDef> part, GrammarArguments arguments) {
    if (first_material(part)) {
        for (Vec2& speed : part->scroll_speeds) {
            // Takes two numbers for each stage. Four numbers set stages 0 and 1; the first pair
            // that cannot be read ends the loop, and the later stages keep their speeds.
            if (!grammar_read_vector(arguments, speed)) {
                return;
            }
            arguments += 2;
        }
    }
}

GUEST_FUNCTION(sub_0016EED0, model_grammar_read_part_no_collision);
void model_grammar_read_part_no_collision(Ptr<PartDef> part, GrammarArguments arguments) {
    if (part && is_set(arguments)) {
        part->collision |= PartDef::no_collision;
    }
}

GUEST_FUNCTION(sub_0016EEF0, model_grammar_read_part_surface);
void model_grammar_read_part_surface(Ptr<PartDef> part, GrammarArguments arguments) {
    if (part) {
        // Keeps the low 16 bits, so 65537 would be stored as 1.
        part->surface = static_cast<u16>(grammar_read_integer(arguments[0]));
    }
}

// Makes room without counting anything yet: 10 triangles get space for 30 indices, while
// index_count stays 0 and grows as model_grammar_read_triangle stores them. A negative count is
// taken as 0.
GUEST_FUNCTION(sub_0016EF10, model_grammar_read_triangle_count);
void model_grammar_read_triangle_count(Ptr<PartDef> part, GrammarArguments arguments) {
    if (part) {
        const u32 count = static_cast<u32>(std::max(grammar_read_integer(arguments[0]), 0));
        heap_free(part->mesh->indices);
        part->mesh->indices = heap_new_temporary<u16[3]>(count).as<u16>();
        part->mesh->index_count = 0;
    }
}

GUEST_FUNCTION(sub_0016EF50, model_grammar_read_vertex_count);
void model_grammar_read_vertex_count(Ptr<PartDef> part, GrammarArguments arguments) {
    if (!part) {
        return;
    }
    // The old arrays were sized for the old count and have to go before it changes, or
    // vertex_place would index them with the new one. Morph targets go as well, so the morph count
    // belongs after this keyword.
    model_definition_clear_vertices(*part->mesh);
    part->mesh->vertex_count = static_cast<u32>(grammar_read_integer(arguments[0]));
    // Catches negative counts too, which are huge as unsigned numbers. With a count of 0,
    // vertex_place refuses all vertices of the part.
    if (part->mesh->vertex_count > PartMesh::vertex_limit) {
        log("a part has too many vertices, and gets none");
        part->mesh->vertex_count = 0;
    }
}

GUEST_FUNCTION(sub_0016E380, model_grammar_read_constant_alpha);
void model_grammar_read_constant_alpha(Ptr<PartDef> part, GrammarArguments arguments) {
    if (MaterialBlock* const material = first_material(part)) {
        material->constant_alpha = grammar_read_number(arguments[0]);
    }
}

GUEST_FUNCTION(sub_0016E3A0, model_grammar_read_layer_colour);
void model_grammar_read_layer_colour(Ptr<PartDef> part, GrammarArguments arguments) {
    Vec4 colour;
    MaterialBlock* const material = first_material(part);
    // Takes four numbers: three for the shine and the last for its power. If they cannot be read,
    // both settings stay.
    if (material && grammar_read_vector(arguments, colour)) {
        material->shine = colour.xyz();
        material->shine_power = colour.w;
    }
}

// The first word sets the colours and the next one the alphas: "c4, c7" gives 4 and 7. Further
// words overwrite the alphas. A single word leaves the alphas alone, unless it is "c0".
GUEST_FUNCTION(sub_0016E930, model_grammar_read_layer_operations);
void model_grammar_read_layer_operations(Ptr<PartDef> part, GrammarArguments arguments) {
    MaterialBlock* const material = first_material(part);
    if (!material || !arguments[0]) {
        return;
    }
    // Carries the last code along as the fallback. An unknown first word keeps the present
    // colours, and an unknown second word repeats the code of the first.
    u32 code = material->colours;
    bool is_first = true;
    for_each_word(arguments[0], [&](Ptr<const char> word) {
        code = find_code(operation_words, word, code);
        (is_first ? material->colours : material->alphas) = code;
        // "c0" clears the alphas too, but a second word can still set them: "c0, c5" gives 0 and
        // 5.
        if (is_first && is_word(word, operation_words[0].text)) {
            material->alphas = 0;
        }
        is_first = false;
    });
}

GUEST_FUNCTION(sub_0016EC60, model_grammar_read_texture_clamping);
void model_grammar_read_texture_clamping(Ptr<PartDef> part, GrammarArguments arguments) {
    MaterialBlock* const material = first_material(part);
    if (!material) {
        return;
    }
    // Two numbers for each of four textures, so at most 8 are used.
    const u32 count = std::min(grammar_count_arguments(arguments), 2 * MaterialLayer::texture_limit);
    for (u32 i = 0; i < count; ++i) {
        const bool repeats = grammar_read_integer(arguments[i]) != 0;
        // Argument 5 belongs to texture 2 and its second direction: a 0 there adds bit value 2 to
        // clamping[2]. A number other than 0 adds nothing and does not clear a bit that is set.
        material->clamping[i / 2] |= repeats ? 0 : 1u << i % 2;
    }
}

// Has to be read before model_definition_end, which sorts the parts by this destination blend.
// Without at least two words nothing changes.
GUEST_FUNCTION(sub_0016ED30, model_grammar_read_layer_blending);
void model_grammar_read_layer_blending(Ptr<PartDef> part, GrammarArguments arguments) {
    constexpr u32 everything = 1;
    MaterialBlock* const material = first_material(part);
    const u32 count = grammar_count_arguments(arguments);
    if (!material || count < 2) {
        return;
    }
    material->source_blend = find_code(blend_words, arguments[0], 0);
    // An unknown destination word takes the source's code, and an unknown source word counts as 0.
    material->destination_blend = find_code(blend_words, arguments[1], material->source_blend);
    // "all" with "nothing" gives 1 and 0 and writes depth; "alpha" with "1-alpha" gives 4 and 5
    // and does not.
    material->writes_depth = material->source_blend == everything && material->destination_blend == 0;
    if (count > 2) {
        material->has_alpha_test = grammar_read_integer(arguments[2]) != 0;
    }
}

GUEST_FUNCTION(sub_0016EF80, model_grammar_read_layer_culling);
void model_grammar_read_layer_culling(Ptr<PartDef> part, GrammarArguments arguments) {
    MaterialBlock* const material = first_material(part);
    if (material && arguments[0]) {
        material->culling = find_code(culling_words, arguments[0], material->culling);
    }
}

GUEST_FUNCTION(sub_0016F000, model_grammar_begin_vertex_list);
Ptr<PartDef> model_grammar_begin_vertex_list(Ptr<PartDef> part) {
    if (part) {
        // model_grammar_begin_vertex counts up before use, so the first vertex becomes 0.
        part->vertex = -1;
    }
    return part;
}

GUEST_FUNCTION(sub_0016F010, model_grammar_begin_vertex);
Ptr<PartDef> model_grammar_begin_vertex(Ptr<PartDef> part) {
    // The part is returned even for a vertex too many. Its values are then dropped by
    // vertex_place, which makes the same comparison.
    if (part && static_cast<u32>(++part->vertex) >= part->mesh->vertex_count) {
        log("a vertex has no place in its part, and is ignored");
    }
    return part;
}

GUEST_FUNCTION(sub_0016F020, model_grammar_read_vertex_position);
void model_grammar_read_vertex_position(Ptr<PartDef> part, GrammarArguments arguments) {
    read_vertex(part, arguments, part->mesh->positions);
}

GUEST_FUNCTION(sub_0016F0B0, model_grammar_read_vertex_normal);
void model_grammar_read_vertex_normal(Ptr<PartDef> part, GrammarArguments arguments) {
    if (Vec3* const normal = read_vertex(part, arguments, part->mesh->normals)) {
        // Works on the stored value, so the length that the file gives a normal does not matter.
        normalise(*normal);
    }
}

GUEST_FUNCTION(sub_0016F160, model_grammar_read_vertex_colour);
void model_grammar_read_vertex_colour(Ptr<PartDef> part, GrammarArguments arguments) {
    if (Vec4* const colour = read_vertex(part, arguments, part->mesh->colours)) {
        // Limits the stored components in place: 1.5 becomes 1 and -0.2 becomes 0.
        for (f32* component : {&colour->x, &colour->y, &colour->z, &colour->w}) {
            *component = std::clamp(*component, 0.0f, 1.0f);
        }
    }
}

// This handler and the next three differ in the set of coordinates that they fill; each set has
// its own array, made when a vertex first gives a value for it.
GUEST_FUNCTION(sub_0016F210, model_grammar_read_vertex_uv_0);
void model_grammar_read_vertex_uv_0(Ptr<PartDef> part, GrammarArguments arguments) {
    read_vertex(part, arguments, part->mesh->texture_coordinates[0]);
}

GUEST_FUNCTION(sub_0016F280, model_grammar_read_vertex_uv_1);
void model_grammar_read_vertex_uv_1(Ptr<PartDef> part, GrammarArguments arguments) {
    read_vertex(part, arguments, part->mesh->texture_coordinates[1]);
}

GUEST_FUNCTION(sub_0016F2F0, model_grammar_read_vertex_uv_2);
void model_grammar_read_vertex_uv_2(Ptr<PartDef> part, GrammarArguments arguments) {
    read_vertex(part, arguments, part->mesh->texture_coordinates[2]);
}

GUEST_FUNCTION(sub_0016F360, model_grammar_read_vertex_uv_3);
void model_grammar_read_vertex_uv_3(Ptr<PartDef> part, GrammarArguments arguments) {
    read_vertex(part, arguments, part->mesh->texture_coordinates[3]);
}

// The bone count says how many weights a vertex has, so model_definition_set_weights has to come
// first; with a count of 0 no array is made. With 4 bones, vertex 2 fills weights 8 to 11. Numbers
// beyond the bone count are ignored.
GUEST_FUNCTION(sub_0016F3D0, model_grammar_read_vertex_weights);
void model_grammar_read_vertex_weights(Ptr<PartDef> part, GrammarArguments arguments) {
    const u32 bones = part ? part->mesh->bone_count : 0;
    f32* const weights = bones ? vertex_place(part, part->mesh->weights, bones) : nullptr;
    for (u32 i = 0; weights && i < bones && arguments[i]; ++i) {
        weights[i] = grammar_read_number(arguments[i]);
    }
}

GUEST_FUNCTION(sub_0016F460, model_grammar_begin_triangle_list);
Ptr<PartDef> model_grammar_begin_triangle_list(Ptr<PartDef> part) {
    if (part) {
        // The memory stays, so a second list overwrites the first one from its start.
        part->mesh->index_count = 0;
    }
    return part;
}

GUEST_FUNCTION(sub_0016F470, model_grammar_read_triangle);
void model_grammar_read_triangle(Ptr<PartDef> part, GrammarArguments arguments) {
    if (!part || grammar_count_arguments(arguments) < 3) {
        return;
    }
    PartMesh& mesh = *part->mesh;
    // The announced triangle count is not kept, so the size of the block is the limit. With 6
    // indices stored, the next triangle needs room for 9, which is 18 bytes. Checking all three at
    // once keeps index_count a multiple of 3.
    if (!mesh.indices || !heap_has_room(mesh.indices, (mesh.index_count + 3) * sizeof(u16))) {
        log("a triangle has no place in its part, and is ignored");
        return;
    }
    for (u32 i = 0; i < 3; ++i) {
        // A part has at most 65535 vertices, so the index of any of them fits into 16 bits.
        mesh.indices[mesh.index_count++] = static_cast<u16>(grammar_read_integer(arguments[i]));
    }
}

// Makes the arrays for all targets of all parts at once, each as long as its part's present vertex
// count. The parts and their vertex counts therefore have to be read before.
GUEST_FUNCTION(sub_0016F550, model_grammar_read_morph_count);
void model_grammar_read_morph_count(Ptr<ModelDef> model, GrammarArguments arguments) {
    if (!model) {
        return;
    }
    const s32 count = std::clamp(grammar_read_integer(arguments[0]), 0, s32{PartMesh::morph_limit});
    for (PartDef& part : model->all_parts()) {
        PartMesh& mesh = *part.mesh;
        model_definition_clear_morphs(mesh);
        mesh.morphs = heap_new_temporary<Ptr<Vec3>>(static_cast<u32>(count));
        // Without a table the count is 0, so the loop below and model_grammar_begin_morph_part do
        // not touch it.
        mesh.morph_count = mesh.morphs ? static_cast<u32>(count) : 0;
        for (u32 i = 0; i < mesh.morph_count; ++i) {
            mesh.morphs[i] = heap_new_temporary<Vec3>(mesh.vertex_count);
        }
        part.format |= StageList::morph_targets;
    }
    // model_grammar_begin_morph_target counts up first, so the next target is number 1.
    model->morph = 0;
}

GUEST_FUNCTION(sub_0016F630, model_grammar_begin_morph_target);
Ptr<ModelDef> model_grammar_begin_morph_target(Ptr<ModelDef> model) {
    if (model) {
        ++model->morph;
        // Each target goes through the model's parts again from the first.
        model->morph_part = 0;
    }
    return model;
}

// Pairs the parts of a target with those of the model by order: the second one in the file gets
// the array of parts[1]. Returns null when there are more of them than parts, or when the part has
// no such target.
GUEST_FUNCTION(sub_0016F650, model_grammar_begin_morph_part);
Ptr<Vec3> model_grammar_begin_morph_part(Ptr<ModelDef> model) {
    if (!model || model->morph_part >= model->all_parts().size()) {
        return nullptr;
    }
    // The place moves on even if null is returned below, so that the following parts keep their
    // match.
    const PartMesh& mesh = *model->parts[model->morph_part++].mesh;
    // Before any target has begun, morph is 0 and this wraps to 4294967295, which fails the
    // comparison below.
    const u32 morph = model->morph - 1;
    return morph < mesh.morph_count ? mesh.morphs[morph] : nullptr;
}

// Takes the vertex's index first and then its position, so vertices may come in any order or be
// left out.
GUEST_FUNCTION(sub_0016F680, model_grammar_read_morph_position);
void model_grammar_read_morph_position(Ptr<Vec3> positions, GrammarArguments arguments) {
    Vec3 position;
    if (!positions || !arguments[0] || !grammar_read_vector(arguments + 1, position)) {
        return;
    }
    const u32 vertex = static_cast<u32>(grammar_read_integer(arguments[0]));
    // This handler gets the bare array without a vertex count, so the block's size is the limit.
    // The sum is made in 64 bits because an index of -1 is 4294967295 here; in 32 bits, adding 1
    // would give 0 and pass the check.
    if (heap_has_room(positions, (u64{vertex} + 1) * sizeof(Vec3))) {
        positions[vertex] = position;
    }
}

}  // namespace title
