// The table of methods, and what those do that are more than a word.
#include "nv2a/chip/method_executor.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <utility>

#include "nv2a/chip/draw_dispatch.h"
#include "nv2a/chip/gpu_renderer.h"
#include "nv2a/chip/push_buffer_report.h"

namespace nv2a {

namespace {

/// Methods that follow each other. Their function gets the number of the method among them.
struct MethodRange {
    // The number of a method is a byte offset, so neighbours lie 4 apart, and the index passed on
    // runs from 0 to count - 1. Without a function the word is merely stored.
    Method first;
    u32 count;
    void (*carry_out)(GraphicsChip& chip, u32 index, u32 word);
};

// ---- Vertices ----

void begin_or_end(GraphicsChip& chip, u32, u32 kind) {
    OpenPrimitive& primitive = chip.primitive;
    // Kind 0 ends the primitive, and it is drawn only if one was open and got vertices in at least
    // one of the three ways.
    if (!kind && primitive.kind != Primitive{} &&
        !(primitive.indices.empty() && primitive.inline_words.empty() && primitive.immediate.empty())) {
        draw_primitive(chip);
    }
    // Has to come after the draw, which needs the old kind and lists. A begin empties them as
    // well, so vertices of a primitive that was never ended are dropped without being drawn.
    primitive.kind = static_cast<Primitive>(kind);
    primitive.indices.clear();
    primitive.inline_words.clear();
    primitive.immediate.clear();
}

// All forms of indices end up here. Those outside of begin and end are ignored, and those beyond
// most_vertices are dropped, so that a broken command stream cannot grow the list without limit.
void add_index(GraphicsChip& chip, u32 index) {
    OpenPrimitive& primitive = chip.primitive;
    if (primitive.kind != Primitive{} && primitive.indices.size() < most_vertices) {
        primitive.indices.push_back(index);
    }
}

// The lower half comes first: 0x00020001 adds 1, then 2.
void add_index_pair(GraphicsChip& chip, u32, u32 word) {
    add_index(chip, word & 0xFFFF);
    add_index(chip, word >> 16);
}

void add_one_index(GraphicsChip& chip, u32, u32 word) {
    add_index(chip, word);
}

void add_index_range(GraphicsChip& chip, u32, u32 word) {
    // The upper 8 bits hold the count less one, so a word stands for 1 to 256 indices: 0x03000010
    // adds 0x10 to 0x13.
    const u32 first = word & 0xFF'FFFF, count = (word >> 24) + 1;
    for (u32 i = 0; i < count; ++i) {
        add_index(chip, first + i);
    }
}

void add_inline_word(GraphicsChip& chip, u32, u32 word) {
    // Room for the largest number of vertices when each of them has four words for every
    // attribute.
    constexpr u32 most_words = most_vertices * 4 * attribute_count;
    OpenPrimitive& primitive = chip.primitive;
    if (primitive.kind != Primitive{} && primitive.inline_words.size() < most_words) {
        primitive.inline_words.push_back(word);
    }
}

/// The last word of the position makes a vertex of all attributes.
void end_attribute(GraphicsChip& chip, u32 attribute) {
    // Copies the current values of all attributes, which stay as they are afterwards: a colour set
    // once holds for the following vertices until it is set again. What belongs to a vertex must
    // therefore arrive before the last word of its position.
    OpenPrimitive& primitive = chip.primitive;
    if (attribute == 0 && primitive.kind != Primitive{} && primitive.immediate.size() < most_vertices) {
        primitive.immediate.push_back(chip.immediate);
    }
}

f32 as_float(u32 word) {
    return std::bit_cast<f32>(word);
}
// The cast to s16 keeps the sign, and nothing is scaled: 0xFFFF becomes -1, 0x7FFF becomes 32767.
f32 low_number(u32 word) {
    return static_cast<s16>(word);
}
f32 high_number(u32 word) {
    return static_cast<s16>(word >> 16);
}

void set_xyz(GraphicsChip& chip, u32 index, u32 word) {
    chip.immediate[0][index] = as_float(word);
    if (index == 2) {
        // A position of three numbers gets 1 as its fourth, and this has to be there before
        // end_attribute copies the vertex.
        chip.immediate[0][3] = 1;
        end_attribute(chip, 0);
    }
}

void set_xyzw(GraphicsChip& chip, u32 index, u32 word) {
    chip.immediate[0][index] = as_float(word);
    if (index == 3) {
        end_attribute(chip, 0);
    }
}

void set_floats_2(GraphicsChip& chip, u32 index, u32 word) {
    // Two words for each attribute: index 5 is the second number of attribute 2. The second word
    // also fills up the other two components, so nothing remains there from an earlier, longer
    // form.
    Register& value = chip.immediate[index / 2];
    value[index % 2] = as_float(word);
    if (index % 2 == 1) {
        value[2] = 0;
        value[3] = 1;
        end_attribute(chip, index / 2);
    }
}

void set_floats_4(GraphicsChip& chip, u32 index, u32 word) {
    // Four words for each attribute: index 7 is the last number of attribute 1.
    chip.immediate[index / 4][index % 4] = as_float(word);
    if (index % 4 == 3) {
        end_attribute(chip, index / 4);
    }
}

void set_shorts_2(GraphicsChip& chip, u32 index, u32 word) {
    chip.immediate[index] = {low_number(word), high_number(word), 0, 1};
    end_attribute(chip, index);
}

void set_shorts_4(GraphicsChip& chip, u32 index, u32 word) {
    // Each word brings two components, so an attribute takes two words: index 3 sets components 2
    // and 3 of attribute 1, and thereby ends it.
    const u32 component = index % 2 * 2;
    chip.immediate[index / 2][component] = low_number(word);
    chip.immediate[index / 2][component + 1] = high_number(word);
    if (component == 2) {
        end_attribute(chip, index / 2);
    }
}

void set_bytes_4(GraphicsChip& chip, u32 index, u32 word) {
    for (u32 i = 0; i < 4; ++i) {
        // The lowest byte is component 0, and 0 to 255 becomes 0 to 1: 0xFF000000 gives 0, 0, 0,
        // 1.
        chip.immediate[index][i] = static_cast<f32>(word >> 8 * i & 0xFF) / 255;
    }
    end_attribute(chip, index);
}

// ---- Vertex programs ----

void set_viewport_scale(GraphicsChip& chip, u32 index, u32 word) {
    // The viewport lives among the constants of the vertex program, one component for each word,
    // and not only in the method words.
    chip.program.constants[viewport_scale_constant][index] = as_float(word);
}
void set_viewport_offset(GraphicsChip& chip, u32 index, u32 word) {
    chip.program.constants[viewport_offset_constant][index] = as_float(word);
}
void add_program_word(GraphicsChip& chip, u32, u32 word) {
    nv2a_vsh_program_word(chip.program, word);
}
void add_constant_word(GraphicsChip& chip, u32, u32 word) {
    nv2a_vsh_constant_word(chip.program, word);
}
void allow_constant_writes(GraphicsChip& chip, u32, u32 word) {
    chip.program.writes_constants = word != 0;
}
void set_program_load(GraphicsChip& chip, u32, u32 slot) {
    nv2a_vsh_set_load_slot(chip.program, slot);
}
void set_program_start(GraphicsChip& chip, u32, u32 slot) {
    nv2a_vsh_set_start_slot(chip.program, slot);
}
void set_constants_load(GraphicsChip& chip, u32, u32 index) {
    nv2a_vsh_set_constant_load(chip.program, index);
}

// ---- The title's memory ----

template <Method first>
void choose_memory(GraphicsChip& chip, u32 index, u32 handle) {
    // Turns the index back into the method that was written, as a carry_out function is not told
    // its range: index 2 is the method 8 bytes behind `first`. This is why each range needs an
    // instance of its own.
    chip.objects.choose(static_cast<Method>(static_cast<u32>(first) + 4 * index), handle);
}

template <class T>
void write_memory(u64 address, const T& value) {
    const std::span<u8> memory = chip_memory_writable(address, sizeof(T));
    // An empty span means that there is no such memory to write to, and the value is dropped
    // whole.
    if (!memory.empty()) {
        std::memcpy(memory.data(), &value, sizeof(T));
    }
}

/// A fence: titles wait until the number stands in their memory.
void release_semaphore(GraphicsChip& chip, u32, u32 value) {
    // All drawing has to be finished before the number is written, because a title that sees it
    // may at once read the picture or reuse the vertices.
    if (chip.draws_on_card) {
        nv2a_gpu_finish();
    } else {
        finish_software_draws(chip);
    }
    write_memory(chip.objects.address(Method::memory_semaphores, chip.word(Method::semaphore_offset)), value);
}

// Brings counted_pixels up to date with all draws so far. The card adds up separately, and its sum
// has to be fetched, while the software draws only have to be waited for.
void take_count(GraphicsChip& chip) {
    if (chip.draws_on_card) {
        chip.counted_pixels += nv2a_gpu_take_count();
    } else {
        finish_software_draws(chip);
    }
}

void reset_count(GraphicsChip& chip, u32, u32) {
    // Pixels of earlier draws are collected before the zero is set, or they would turn up in the
    // next count.
    take_count(chip);
    chip.counted_pixels = 0;
}

void report_count(GraphicsChip& chip, u32, u32 word) {
    take_count(chip);
    // The time in a report comes from no clock: it grows by this much with each report, 0, 1000,
    // 2000, so it never depends on the speed of the computer.
    constexpr u32 report_time = 1000;
    // Only the lower 24 bits are the place within the memory for reports; the upper 8 are ignored.
    const u32 offset = word & 0xFF'FFFF;
    write_memory(chip.objects.address(Method::memory_reports, offset),
                 DrawnPixelReport{u64{chip.reports++} * report_time, static_cast<u32>(chip.counted_pixels), 0});
}

// ---- Pictures ----

void clear(GraphicsChip& chip, u32, u32 flags) {
    clear_surface(chip, flags);
}

void choose_combiners(GraphicsChip& chip, u32, u32) {
    // The word itself is already stored by nv2a_pb_exec_methods; this only remembers that the
    // title has set combiners at all.
    chip.has_combiners = true;
}

void advance_flip(GraphicsChip& chip, u32, u32) {
    u32& write = chip.word(Method::flip_write);
    const u32 modulo = chip.word(Method::flip_modulo);
    // Counts round the title's buffers: with a modulo of 2, 1 is followed by 0. A modulo of 0
    // means no wrapping, and must not reach the division.
    write = modulo ? (write + 1) % modulo : write + 1;
    trace_frame_end(chip);
}

void show_flip(GraphicsChip& chip, u32, u32) {
    // Reading catches up with writing, so that a title comparing the two words sees no picture
    // left waiting.
    chip.word(Method::flip_read) = chip.word(Method::flip_write);
    flip(chip);
}

// Those without a function are states, for the next draw to look at.
constexpr MethodRange method_ranges[] = {
    {Method::flip_read, 3, nullptr},
    {Method::flip_advance, 1, advance_flip},
    {Method::flip, 1, show_flip},
    {Method::memory_textures_a, 2, choose_memory<Method::memory_textures_a>},
    {Method::memory_colour, 6, choose_memory<Method::memory_colour>},
    {Method::clip_x, 6, nullptr},
    {Method::combiner_alpha_inputs, 8, nullptr},
    {Method::combiner_final_abcd, 2, nullptr},
    {Method::fog_mode, 1, nullptr},
    {Method::fog_enable, 2, nullptr},
    {Method::alpha_test_enable, 4, nullptr},
    {Method::stencil_test_enable, 1, nullptr},
    {Method::depth_offset_enable, 17, nullptr},
    {Method::depth_offset_scale, 3, nullptr},
    {Method::cull_face, 2, nullptr},
    {Method::fog_parameters, 2, nullptr},
    {Method::viewport_offset, 4, set_viewport_offset},
    {Method::combiner_constants0, 8, nullptr},
    {Method::combiner_constants1, 8, nullptr},
    {Method::combiner_alpha_outputs, 8, nullptr},
    {Method::combiner_colour_inputs, 8, nullptr},
    {Method::viewport_scale, 4, set_viewport_scale},
    {Method::program_words, 32, add_program_word},
    {Method::program_constants, 32, add_constant_word},
    {Method::immediate_xyz, 3, set_xyz},
    {Method::immediate_xyzw, 4, set_xyzw},
    {Method::array_offsets, 16, nullptr},
    {Method::array_formats, 16, nullptr},
    {Method::count_reset, 1, reset_count},
    {Method::count_enable, 1, nullptr},
    {Method::count_report, 1, report_count},
    {Method::clip_plane_mode, 1, nullptr},
    {Method::begin_end, 1, begin_or_end},
    {Method::indices_16, 1, add_index_pair},
    {Method::indices_32, 1, add_one_index},
    {Method::index_range, 1, add_index_range},
    {Method::inline_vertices, 1, add_inline_word},
    {Method::immediate_floats_2, 32, set_floats_2},
    {Method::immediate_shorts_2, 16, set_shorts_2},
    {Method::immediate_bytes_4, 16, set_bytes_4},
    {Method::immediate_shorts_4, 32, set_shorts_4},
    {Method::immediate_floats_4, 64, set_floats_4},
    {Method::texture_offset, 64, nullptr},
    {Method::semaphore_offset, 1, nullptr},
    {Method::semaphore_release, 1, release_semaphore},
    {Method::clear_depth_stencil, 2, nullptr},
    {Method::clear, 1, clear},
    {Method::clear_rect_x, 2, nullptr},
    {Method::combiner_final_constant0, 2, nullptr},
    {Method::combiner_colour_outputs, 8, nullptr},
    {Method::combiner_control, 1, choose_combiners},
    {Method::texture_modes, 1, nullptr},
    {Method::vertex_mode, 1, nullptr},
    {Method::program_writes_constants, 1, allow_constant_writes},
    {Method::program_load, 1, set_program_load},
    {Method::program_start, 1, set_program_start},
    {Method::program_constants_load, 1, set_constants_load},
};

/// For each method the number of its range, counted from 1; 0: nobody knows it.
constexpr auto ranges_by_method = [] {
    // Built at compile time, so a range that reaches beyond the method words does not compile.
    // Entries are u8, which leaves room for 255 ranges, and where two ranges overlap the later one
    // wins.
    std::array<u8, std::tuple_size_v<MethodWords>> ranges{};
    for (u32 i = 0; i < std::size(method_ranges); ++i) {
        for (u32 method = 0; method < method_ranges[i].count; ++method) {
            ranges[static_cast<u32>(method_ranges[i].first) / 4 + method] = static_cast<u8>(i + 1);
        }
    }
    return ranges;
}();

}  // namespace

GraphicsChip::GraphicsChip() {
    // Only subchannel 0 starts with the initial states, being the one whose methods are carried
    // out.
    words[0] = method_words_initial();
    std::ranges::fill(immediate, Register{0, 0, 0, 1});
}

void nv2a_pb_exec_method(GraphicsChip& chip, u32 subchannel, u32 method, u32 parameter) {
    // A span over the one parameter is enough, as it is used only during the call.
    nv2a_pb_exec_methods(chip, subchannel, method, {&parameter, 1}, false);
}

// With `increases`, each word goes to the next method, as for a block of states; without it, all
// go to the same one, as for a long list of indices.
void nv2a_pb_exec_methods(GraphicsChip& chip, u32 subchannel, u32 method, std::span<const u32> parameters,
                          bool increases) {
    MethodWords& words = chip.words[subchannel];
    MethodWords& uses = chip.uses[subchannel];
    u32 place = method / 4;
    for (const u32 parameter : parameters) {
        // Places only grow, so once one lies beyond the table the remaining words can be dropped
        // too.
        if (place >= words.size()) {
            return;
        }
        // A method enters the list only when its count was still 0, so further uses do not list it
        // again.
        if (uses[place]++ == 0) {
            chip.used_methods.push_back({static_cast<u16>(subchannel), static_cast<u16>(place * 4)});
        }
        if (methods_are_traced) {
            trace_method(chip, subchannel, place * 4, parameter);
        }
        // Stored on every subchannel, for unknown methods too, and before the function runs, so
        // that the function finds the new word in place.
        words[place] = parameter;
        // Other subchannels, and a chip that only counts, get range 0: their words are stored and
        // counted, but nothing is drawn or written to memory.
        const u8 range = subchannel == 0 && !chip.only_counts ? ranges_by_method[place] : 0;
        if (range && method_ranges[range - 1].carry_out) {
            const MethodRange& known = method_ranges[range - 1];
            // The index is counted from the start of the range: the third word of immediate_xyz
            // arrives as 2, which set_xyz takes as the end of the position.
            known.carry_out(chip, place - static_cast<u32>(known.first) / 4, parameter);
        }
        place += increases;
    }
}

bool method_is_known(u32 method) {
    // Known means listed in method_ranges, with or without a function. The method has to lie
    // within the table, as it is not checked here.
    return ranges_by_method[method / 4] != 0;
}

}  // namespace nv2a
