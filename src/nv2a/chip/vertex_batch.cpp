// Vertices come from arrays, from the commands, or one by one.
#include "nv2a/chip/vertex_batch.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdlib>

#include "gpu/window_overlay.h"
#include "nv2a/chip/number_range.h"
#include "nv2a/chip/vertex_fetch.h"

namespace nv2a {

namespace {

// Bits 0 and 1 of the mode word must be 2 for a program to run. Setting RECOMP_NO_VSH to anything
// sends all vertices down the path without a program. The variable is looked up once, at the first
// call.
bool wants_program(const GraphicsChip& chip) {
    static const bool is_off = std::getenv("RECOMP_NO_VSH") != nullptr;
    return (chip.word(Method::vertex_mode) & 3) == 2 && !is_off;
}

// True for a surface with 4:3 sides that is shown at 16:9, where the whole picture gets stretched.
// 640 x 480 counts, since 640 * 3 = 480 * 4 = 1920; smaller targets below 512 pixels do not,
// whatever their shape.
bool is_wide_picture(const graphics::Rect& clip) {
    constexpr u32 least_width = 512;
    return clip.width >= least_width && clip.width * 3 == clip.height * 4 &&
           gpu::frame_aspect() == gpu::Aspect::sixteen_to_nine;
}

/// Vertices that need no program have their position in pixels already. Their depth may run from 0 to 1.
ShadedVertex vertex_on_screen(const VertexInputs& inputs, u32 colours, u32 texcoords, f32 deepest) {
    const Register& position = inputs[position_attribute];
    // A depth up to 1 is a fraction of the whole depth range, and a greater one is in steps
    // already. With 16 bits, 0.5 becomes 32767.5, while 300 stays 300.
    const f32 z = position[2] <= 1 ? position[2] * deepest : position[2];
    // The w of 1 is also what squeeze looks for when it decides whether a shape is flat.
    ShadedVertex vertex{.position = {position[0], position[1], z, 1},
                        .diffuse = inputs[colours],
                        .specular = inputs[specular_attribute]};
    for (u32 i = 0; i < texture_stages; ++i) {
        vertex.texcoords[i] = std::bit_cast<Vec4>(inputs[i == 0 ? texcoords : texcoord_attribute + i]);
    }
    return vertex;
}

/// The attributes that a program reads; the position is always one.
u32 attributes_read(std::span<const VertexInstruction> program) {
    u32 attributes = 1 << position_attribute;
    for (const VertexInstruction& instruction : program) {
        for (const VertexOperand* operand : {&instruction.a, &instruction.b, &instruction.c}) {
            // Operands of another kind add nothing, as their index does not count vertex
            // attributes.
            attributes |= operand->kind == VertexOperand::Kind::input ? 1u << operand->index : 0;
        }
    }
    return attributes;
}

/// Fills the batch.
class Collector {
  public:
    // Empties the lists of a batch that may have been used before. runs_program must be set by
    // then, because the methods below choose their path by it.
    Collector(GraphicsChip& chip, bool on_card, VertexBatch& batch) : chip_(chip), on_card_(on_card), batch_(batch) {
        // Value 1 in bits 4 to 7 means a depth buffer of 16 bits, with 65535 as its deepest step;
        // otherwise it is 16777215.
        const bool has_16_bits = (chip.word(Method::surface_format) >> 4 & 15) == 1;
        deepest_ = has_16_bits ? 0xFFFF : 0xFF'FFFF;
        batch.vertices.clear();
        batch.places.clear();
        batch.attributes.clear();
    }

    /// `arrays` has a bit for each attribute that differs between vertices.
    void begin(u32 arrays) {
        // Attributes that are the same for all vertices, or that the program never reads, are not
        // stored for each vertex. The mask also fixes the layout of batch.attributes, so it must
        // be set before the first add.
        batch_.arrays = on_card_ ? arrays & attributes_read(nv2a_vsh_instructions(chip_.program)) : 0;
        batch_.has_texcoords = arrays >> texcoords_ & 1;
        count_ = 0;
    }

    // Without a program, colour and texture coordinates may come from another array of the same
    // kind. They are looked up before the other begin is called, because that one tests the bit of
    // texcoords_.
    void begin(const VertexReader& reader) {
        if (!batch_.runs_program) {
            colours_ = reader.find(diffuse_attribute, ArrayType::colour, 4);
            texcoords_ = reader.find(texcoord_attribute, ArrayType::floats, 2);
        }
        begin(reader.arrays());
    }

    // Adds a new vertex with the next place. Depending on the batch it stores raw attributes for
    // the card, runs the program here, or takes the position as pixels. False comes only from a
    // program that fails, and ends the collecting.
    bool add(const VertexInputs& inputs) {
        batch_.places.push_back(count_++);
        if (on_card_) {
            // Goes through the set bits from the lowest up: for 0b1001 it stores attribute 0, then
            // clears that bit and stores attribute 3. Whoever reads the list must count in the
            // same order.
            for (u32 left = batch_.arrays; left; left &= left - 1) {
                batch_.attributes.push_back(inputs[std::countr_zero(left)]);
            }
            return true;
        }
        if (batch_.runs_program) {
            return nv2a_vsh_run(chip_.program, inputs, batch_.vertices.emplace_back());
        }
        batch_.vertices.push_back(vertex_on_screen(inputs, colours_, texcoords_, deepest_));
        return true;
    }

    /// One with the same index as another shortly before it is the same vertex.
    bool add(u32 index, const VertexReader& reader, VertexInputs& inputs) {
        // The index picks one of 64 entries, so 3 and 67 share one and push each other out. A
        // vertex that was pushed out is simply added again under a new place. The test for none
        // keeps an unused entry, whose index is 0, from passing for vertex 0.
        Known& known = known_[index % std::size(known_)];
        if (known.place != none && known.index == index) {
            batch_.places.push_back(known.place);
            return true;
        }
        // Must note count_ before add raises it, since this is the place that the new vertex will
        // get.
        known = {index, count_};
        // Overwrites only attributes that have arrays; the others keep what first_inputs gave
        // them, which is why one set of inputs serves the whole draw.
        reader.read(index, inputs);
        return add(inputs);
    }

    /// What vertices have where there is no array: white in place of a missing colour, if no program makes one.
    VertexInputs first_inputs(const VertexReader& reader) const {
        VertexInputs inputs = chip_.immediate;
        if (!batch_.runs_program && !(reader.arrays() >> diffuse_attribute & 1)) {
            inputs[diffuse_attribute] = {1, 1, 1, 1};
        }
        return inputs;
    }

  private:
    static constexpr u32 none = ~0u;
    struct Known {
        u32 index = 0, place = none;
    };
    GraphicsChip& chip_;
    bool on_card_;
    VertexBatch& batch_;
    f32 deepest_;
    u32 colours_ = diffuse_attribute, texcoords_ = texcoord_attribute;
    u32 count_ = 0;
    Known known_[64];
};

bool collect_immediate(const OpenPrimitive& primitive, Collector& collector) {
    // Each of these vertices carries a full set of attributes, so all of them may differ.
    constexpr u32 all = (1 << attribute_count) - 1;
    collector.begin(all);
    return std::ranges::all_of(primitive.immediate, [&](const VertexInputs& inputs) { return collector.add(inputs); });
}

bool collect_inline(const GraphicsChip& chip, Collector& collector) {
    const auto words = std::as_bytes(std::span(chip.primitive.inline_words));
    const std::span<const u8> bytes(reinterpret_cast<const u8*>(words.data()), words.size());
    u32 vertex_size = 0;
    const VertexReader reader(chip, bytes, vertex_size);
    // This also protects the division below: with a position array, vertex_size is at least 4.
    if (!(reader.arrays() >> position_attribute & 1)) {
        return false;
    }
    collector.begin(reader);
    VertexInputs inputs = collector.first_inputs(reader);
    // Words left over at the end that do not make a whole vertex are dropped, and the count stops
    // at most_vertices.
    const u32 count = static_cast<u32>(std::min<std::size_t>(bytes.size() / vertex_size, most_vertices));
    for (u32 i = 0; i < count; ++i) {
        reader.read(i, inputs);
        if (!collector.add(inputs)) {
            return false;
        }
    }
    return true;
}

bool collect_indexed(const GraphicsChip& chip, bool runs_program, Collector& collector) {
    const VertexReader reader(chip);
    // A program can make a position out of other attributes, so only the path without one insists
    // on the array.
    if (!runs_program && !(reader.arrays() >> position_attribute & 1)) {
        return false;
    }
    collector.begin(reader);
    VertexInputs inputs = collector.first_inputs(reader);
    return std::ranges::all_of(chip.primitive.indices, [&](u32 index) { return collector.add(index, reader, inputs); });
}

/// Whether the vertices lie in the clip rectangle, at least in part, and are too far apart for objects of a world.
bool is_on_screen(std::span<const ShadedVertex> vertices, const graphics::Rect& clip) {
    NumberRange x, y;
    for (const ShadedVertex& vertex : vertices) {
        x.add(vertex.position.x);
        y.add(vertex.position.y);
    }
    const auto touches = [](const NumberRange& range, s32 begin, u32 size) {
        return range.high >= static_cast<f32>(begin) && range.low <= static_cast<f32>(begin) + static_cast<f32>(size);
    };
    constexpr f32 least_length = 8;
    // Touching an edge of the rectangle is enough. One direction of 8 pixels will do, so a thin
    // line passes, but a shape of 2 x 2 does not.
    return touches(x, clip.x, clip.width) && touches(y, clip.y, clip.height) &&
           (x.length() >= least_length || y.length() >= least_length);
}

/// A wide picture is stretched when it is shown. Flat shapes that do not fill it, such as texts, are made narrower
/// before.
void squeeze(std::span<ShadedVertex> vertices, const graphics::Rect& clip) {
    const auto is_flat = [](const ShadedVertex& vertex) { return std::fabs(vertex.position.w - 1) < 0.0001f; };
    if (!is_wide_picture(clip) || !std::ranges::all_of(vertices, is_flat)) {
        return;
    }
    NumberRange x;
    for (const ShadedVertex& vertex : vertices) {
        x.add(vertex.position.x);
    }
    const f32 left = static_cast<f32>(clip.x), width = static_cast<f32>(clip.width);
    // Shapes that reach both sides, to within a pixel, are backgrounds and keep their width. At
    // 640 pixels from 0, that means from 1 or less to 639 or more.
    if (x.low <= left + 1 && x.high >= left + width - 1) {
        return;
    }
    const f32 centre = left + width / 2;
    for (ShadedVertex& vertex : vertices) {
        // 0.75 is 4:3 divided by 16:9. Around a centre of 320, x = 0 moves to 80 and x = 640 to
        // 560, so that stretching restores the proportions.
        vertex.position.x = (vertex.position.x - centre) * 0.75f + centre;
    }
}

}  // namespace

bool vertices_collect(GraphicsChip& chip, const graphics::Rect& clip, bool on_card, VertexBatch& batch) {
    batch.runs_program = wants_program(chip);
    if (batch.runs_program && nv2a_vsh_instructions(chip.program).empty()) {
        return false;
    }
    // With the program on the card, no positions exist here for squeeze to narrow, so a wide
    // picture keeps it on the processor. A program that writes constants stays here too.
    const bool card_can = !chip.program.writes_constants && !is_wide_picture(clip);
    Collector collector(chip, on_card && batch.runs_program && card_can, batch);
    const OpenPrimitive& primitive = chip.primitive;
    // Vertices set one by one come first, then those in the commands; indices are used only when
    // both lists are empty.
    const bool is_whole = !primitive.immediate.empty()      ? collect_immediate(primitive, collector)
                          : !primitive.inline_words.empty() ? collect_inline(chip, collector)
                                                            : collect_indexed(chip, batch.runs_program, collector);
    // Only positions that came without a program are tested against the screen. After a false
    // return the batch may hold some vertices and must not be drawn.
    if (!is_whole || (!batch.runs_program && !is_on_screen(batch.vertices, clip))) {
        return false;
    }
    squeeze(batch.vertices, clip);
    return true;
}

}  // namespace nv2a
