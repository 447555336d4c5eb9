// The report that comes every now and then.
//
// RECOMP_PB_SCAN           also lists all methods that the title has used
// RECOMP_PB_UNHANDLED_ALL  lists all that the chip does not know, not only the ten most frequent ones
// RECOMP_TEX_STATE         lists the words of texture stage 0
#include "nv2a/chip/push_buffer_report.h"

#include <algorithm>
#include <bit>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "nv2a/chip/number_range.h"
#include "nv2a/chip/picture_dumps.h"
#include "nv2a/texture_formats.h"
#include "runtime/log_limit.h"

namespace nv2a {

namespace {

/// What the draws so far had in common.
struct DrawNotes {
    // Counts draws whose first vertex is not at (0, 0, 0). Only these enter first_x and first_y.
    u32 draws_with_vertices = 0;
    NumberRange first_x, first_y;  // of the first vertex of each draw
    NumberRange x, y, z;           // of the vertices of programs
    // Each draw raises exactly one of these three.
    u32 textured = 0, without_coordinates = 0, without_texture = 0;
    // The source factor is in the upper 32 bits, the destination factor in the lower.
    std::vector<u64> blend_pairs;
    // Attribute * 256, components * 16 and type in one word, as report_states takes them apart.
    std::vector<u32> attribute_formats;
};
// Nothing resets these, so each report covers everything since the start.
DrawNotes notes;

// Keeps the first 16 different entries in the order in which they came. Later ones are dropped
// without notice.
template <class T>
void note_once(std::vector<T>& list, T entry) {
    constexpr std::size_t most_entries = 16;
    if (list.size() < most_entries && !std::ranges::count(list, entry)) {
        list.push_back(entry);
    }
}

constexpr struct {
    u32 method;
    const char* name;
} method_names[] = {
    {0x0000, "SET_OBJECT"},
    {0x0100, "NO_OPERATION"},
    {0x0104, "SET_WARNING_ENABLE"},
    {0x0120, "SET_FLIP_READ"},
    {0x0200, "SET_SURFACE_CLIP_HORIZONTAL"},
    {0x0204, "SET_SURFACE_CLIP_VERTICAL"},
    {0x0208, "SET_SURFACE_FORMAT"},
    {0x020C, "SET_SURFACE_PITCH"},
    {0x0210, "SET_SURFACE_COLOR_OFFSET"},
    {0x0214, "SET_SURFACE_ZETA_OFFSET"},
    {0x0300, "SET_ALPHA_TEST_ENABLE"},
    {0x0304, "SET_BLEND_ENABLE"},
    {0x0308, "SET_CULL_FACE_ENABLE"},
    {0x030C, "SET_DEPTH_TEST_ENABLE"},
    {0x0310, "SET_DITHER_ENABLE"},
    {0x0314, "SET_LIGHTING_ENABLE"},
    {0x035C, "SET_DEPTH_MASK"},
    {0x0B00, "SET_TRANSFORM_PROGRAM"},
    {0x0B80, "SET_TRANSFORM_CONSTANT"},
    {0x0FD8, "SET_COMBINER_*"},
    {0x1720, "SET_VERTEX_DATA_ARRAY_OFFSET"},
    {0x1760, "SET_VERTEX_DATA_ARRAY_FORMAT"},
    {0x17FC, "SET_BEGIN_END"},
    {0x1800, "ARRAY_ELEMENT16"},
    {0x1810, "DRAW_ARRAYS"},
    {0x1818, "INLINE_ARRAY"},
    {0x1B00, "SET_TEXTURE_OFFSET"},
    {0x1B04, "SET_TEXTURE_FORMAT"},
    {0x1B08, "SET_TEXTURE_ADDRESS"},
    {0x1B0C, "SET_TEXTURE_CONTROL0"},
    {0x1B1C, "SET_TEXTURE_IMAGE_RECT"},
    {0x1D8C, "SET_CLEAR_DEPTH"},
    {0x1D90, "SET_COLOR_CLEAR_VALUE"},
    {0x1D94, "CLEAR_SURFACE"},
};

// Only exact numbers match: 0x0B80 has a name, but 0x0B84, the word after it, gives an empty one.
const char* method_name(u32 method) {
    const auto* const found = std::ranges::find(method_names, method, [](const auto& row) { return row.method; });
    return found == std::end(method_names) ? "" : found->name;
}

void report_methods(const GraphicsChip& chip, const PushBuffer& buffer) {
    std::fprintf(stderr,
                 "[PB] %u segments, %u words, %u jumps, %u calls, %u unrecognised -- %zu distinct (subchannel, method) "
                 "pairs\n",
                 buffer.segments, buffer.words, buffer.jumps, buffer.calls, buffer.unknown_words,
                 chip.used_methods.size());
    for (const UsedMethod& used : chip.used_methods) {
        // Methods are byte offsets while the tables have one entry per word, hence the division:
        // 0x17FC is entry 0x5FF.
        std::fprintf(stderr, "  [PB]   subch %u  method 0x%04X  x%-6u %s\n", used.subchannel, used.method,
                     chip.uses[used.subchannel][used.method / 4], method_name(used.method));
    }
}

struct UnknownMethod {
    u32 method, count, last_word;
};

/// The most frequent ones first.
std::vector<UnknownMethod> unknown_methods(const GraphicsChip& chip) {
    std::vector<UnknownMethod> unknown;
    for (const auto& [subchannel, method] : chip.used_methods) {
        // method_is_known speaks for subchannel 0 alone, so whatever goes to the others is listed
        // as unknown.
        if (subchannel != 0 || !method_is_known(method)) {
            unknown.push_back({method, chip.uses[subchannel][method / 4], chip.words[subchannel][method / 4]});
        }
    }
    // Being stable, the sort leaves methods with equal counts in the order of their first use.
    std::ranges::stable_sort(unknown, std::greater(), &UnknownMethod::count);
    return unknown;
}

void report_unknown(std::span<const UnknownMethod> unknown) {
    constexpr std::size_t shown = 10;
    // The smaller number is needed because first() must not be asked for more entries than there
    // are.
    const std::size_t count = std::getenv("RECOMP_PB_UNHANDLED_ALL") ? unknown.size() : std::min(shown, unknown.size());
    for (const UnknownMethod& method : unknown.first(count)) {
        // The last word is shown as bits and also as a float, since its type is not known:
        // 0x3F800000 reads 1.0000.
        std::fprintf(stderr, "  [GPU]   0x%04X x%-8u last=0x%08X (%.4f)\n", method.method, method.count,
                     method.last_word, std::bit_cast<f32>(method.last_word));
    }
}

// The rate is the average since the previous report: 300 more flips after 5 seconds give 60.00.
// The first call has nothing to compare with and only remembers the time and the count.
void report_frame_rate(u32 flips) {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point last_time;
    static u32 last_flips = 0;
    const Clock::time_point now = Clock::now();
    if (last_time != Clock::time_point{}) {
        const f64 seconds = std::chrono::duration<f64>(now - last_time).count();
        std::fprintf(stderr, "[GPU] %.2f fps (%u flips)\n", (flips - last_flips) / seconds, flips);
    }
    last_time = now;
    last_flips = flips;
}

u32 brightest_pixel(const ShownSurface& shown) {
    u32 brightest = 0;
    const auto bytes = chip_memory(shown.address, u64{shown.pitch} * shown.clip.height);
    for (std::size_t i = 0; shown.pixel_bytes == 4 && i + 4 <= bytes.size(); i += 4) {
        // Without the top byte, pixels are compared as plain numbers, so the highest colour byte
        // decides first: 0x010000 beats 0x00FFFF. The result stays 0 if pixels do not have 4 bytes
        // or the memory cannot be had.
        brightest = std::max(brightest, *reinterpret_cast<const u32*>(&bytes[i]) & 0xFF'FFFF);
    }
    return brightest;
}

void report_surfaces(const GraphicsChip& chip, std::span<const UnknownMethod> unknown) {
    // Each clip word has the size in its upper half and the start in its lower half: 0x02800010 is
    // 640 pixels from 16 on.
    const u32 x = chip.word(Method::clip_x), y = chip.word(Method::clip_y);
    u64 unknown_uses = 0;
    for (const UnknownMethod& method : unknown) {
        unknown_uses += method.count;
    }
    std::fprintf(
        stderr, "[GPU] surface 0x%08X pitch %u clip %ux%u+%u+%u clears %u | %llu unhandled methods (%zu distinct)\n",
        chip.word(Method::colour_surface), chip.word(Method::surface_pitches) & 0xFFFF, x >> 16, y >> 16, x & 0xFFFF,
        y & 0xFFFF, chip.statistics.clears, static_cast<unsigned long long>(unknown_uses), unknown.size());
    std::fprintf(stderr, "[GPU] draws %u (%u with coordinates), %llu indices; x %.1f..%.1f  y %.1f..%.1f\n",
                 chip.statistics.draws, notes.draws_with_vertices,
                 static_cast<unsigned long long>(chip.statistics.indices), notes.first_x.low, notes.first_x.high,
                 notes.first_y.low, notes.first_y.high);
    // Comes before brightest_pixel, since a dump first brings finished drawing into memory, where
    // that function reads.
    dump_at_report(chip);
    std::fprintf(stderr, "[GPU] brightest pixel shown 0x%08X\n", brightest_pixel(chip.shown));
    const u32 colour = chip.word(Method::colour_surface);
    // The address after the arrow is the colour surface's offset as the memory object for colour
    // translates it.
    std::fprintf(stderr, "[GPU] %llu pixels written; shown surface 0x%08X, colour surface 0x%08X -> 0x%08llX\n",
                 static_cast<unsigned long long>(chip.statistics.raster.pixels_written), chip.shown.address, colour,
                 static_cast<unsigned long long>(chip.objects.address(Method::memory_colour, colour)));
}

void report_triangles(const ChipStatistics& statistics) {
    const RasterCounts& raster = statistics.raster;
    std::fprintf(stderr,
                 "[GPU] rasterised %u triangles; %u batches skipped as not screen-space, %u triangles fully "
                 "off-surface\n",
                 raster.drawn, statistics.skipped_batches, raster.off_surface);
    std::fprintf(stderr, "[GPU] vertex programs: %u batches, %u vertices; %u triangles dropped behind the eye\n",
                 statistics.program_batches, statistics.program_vertices, raster.behind_eye);
    // Depths are printed with %g because their range may be tiny or huge, where fixed decimals
    // would show little.
    std::fprintf(stderr,
                 "[GPU]   of the rest: %u degenerate/NaN, %u off-surface, %u drawn; pixels %llu written, %llu "
                 "depth-failed; x %.0f..%.0f y %.0f..%.0f z %g..%g\n",
                 raster.degenerate, raster.off_surface, raster.drawn,
                 static_cast<unsigned long long>(raster.pixels_written),
                 static_cast<unsigned long long>(raster.pixels_behind), notes.x.low, notes.x.high, notes.y.low,
                 notes.y.high, notes.z.low, notes.z.high);
}

void report_states() {
    std::fputs("[GPU]   blend pairs (src/dst):", stderr);
    for (const u64 pair : notes.blend_pairs) {
        std::fprintf(stderr, " %X/%X", static_cast<u32>(pair >> 32), static_cast<u32>(pair));
    }
    std::fputs("\n[GPU]   program attribute formats (slot:type/size):", stderr);
    for (const u32 format : notes.attribute_formats) {
        // Undoes the packing of report_draw: 0x942 is attribute 9 with type 2 and 4 components,
        // printed as v9:2/4.
        std::fprintf(stderr, " v%u:%u/%u", format / 256, format & 15, format / 16 & 15);
    }
    std::fprintf(stderr, "\n[GPU] batches: %u textured, %u with no texcoords, %u with texcoords but no usable stage\n",
                 notes.textured, notes.without_coordinates, notes.without_texture);
}

void report_textures(const GraphicsChip& chip) {
    for (const TextureUse& use : texture_uses()) {
        const bool is_compressed = texture_format(use.format).layout == TextureLayout::blocks;
        // Blocks are asked for first, so a compressed format is called dxt whatever its
        // coordinates are. Of the rest, those with normalised coordinates are swz and the others
        // lin.
        const char* const kind = is_compressed ? " dxt" : texture_format_is_normalised(use.format) ? " swz" : " lin";
        std::fprintf(stderr, "  [TEXUSE] 0x%08X %ux%u fmt 0x%02X%s: %u batches\n", use.address, use.width, use.height,
                     use.format, kind, use.uses);
    }
    if (std::getenv("RECOMP_TEX_STATE")) {
        constexpr u32 first = static_cast<u32>(Method::texture_offset);
        // 0x40 bytes are the 16 words of one stage. The use count, not the value, decides what is
        // listed, so a word that was set to 0 still appears.
        for (u32 method = first; method < first + 0x40; method += 4) {
            if (chip.uses[0][method / 4]) {
                std::fprintf(stderr, "  [TEX] 0x%04X = 0x%08X\n", method, chip.words[0][method / 4]);
            }
        }
    }
}

}  // namespace

void report_draw(const GraphicsChip& chip, const FinishedDraw& draw) {
    // The limit is asked only at every 200th draw, so the draws between do not use it up.
    if (static runtime::LogLimit limit(8); chip.statistics.draws % 200 == 0 && limit.passes()) {
        std::fprintf(stderr, "  [GPU] draw #%u\n", chip.statistics.draws);
    }
    // A draw without vertices gets a zero position and so is left out of the notes on first
    // vertices.
    const Vec4 first = draw.vertices.empty() ? Vec4{} : draw.vertices.front().position;
    if (first.x != 0 || first.y != 0 || first.z != 0) {
        ++notes.draws_with_vertices;
        notes.first_x.add(first.x);
        notes.first_y.add(first.y);
    }
    // Vertices sent one by one carry all their attributes and so count as having coordinates.
    // Otherwise the array for them must have components.
    const bool has_coordinates =
        !chip.primitive.immediate.empty() || vertex_array(chip, texcoord_attribute).components != 0;
    if (!has_coordinates) {
        ++notes.without_coordinates;
    } else if (draw.settings.textures[0].texels.empty()) {
        ++notes.without_texture;
    } else {
        ++notes.textured;
    }
    if (draw.settings.state.blend) {
        note_once(notes.blend_pairs, u64{chip.word(Method::blend_source)} << 32 | chip.word(Method::blend_destination));
    }
    // Positions and array formats are noted for draws that run a vertex program only, which is why
    // report_triangles and report_states print them as those of programs.
    if (draw.runs_program) {
        for (const ShadedVertex& vertex : draw.vertices) {
            notes.x.add(vertex.position.x);
            notes.y.add(vertex.position.y);
            notes.z.add(vertex.position.z);
        }
        for (u32 attribute = 0; attribute < attribute_count; ++attribute) {
            // Arrays without components or with a stride of 0 are left out.
            if (const VertexArray array = vertex_array(chip, attribute); array.components && array.stride) {
                note_once(notes.attribute_formats, attribute * 256 | array.type | array.components << 4);
            }
        }
    }
    // Draws that put no triangle on the surface must not use up the few pictures that
    // dump_after_draw saves. Their textures are not counted as used either.
    if (draw.counts.drawn) {
        dump_after_draw(chip, draw.settings);
    }
    trace_draw(chip, draw);
}

void report_clear(const GraphicsChip& chip, const Target& target) {
    if (static runtime::LogLimit limit(8); chip.statistics.clears % 100 == 0 && limit.passes()) {
        std::fprintf(stderr, "  [GPU] clear #%u\n", chip.statistics.clears);
    }
    constexpr std::size_t most_colours = 8;
    static std::vector<u32> colours;
    const u32 colour = chip.word(Method::clear_colour);
    // Each of the first eight different clear colours is logged once, with the surface of its
    // first clear. After that, new colours are ignored.
    if (colours.size() < most_colours && !std::ranges::count(colours, colour)) {
        colours.push_back(colour);
        std::fprintf(stderr, "  [GPU] clear colour 0x%08X -> surface 0x%08X (%ubpp)\n", colour,
                     chip.word(Method::colour_surface), target.colour.pixel_bytes);
    }
}

void nv2a_pb_scan_report(const GraphicsChip& chip, const PushBuffer& buffer) {
    // A chip that only counts carries nothing out, so it has no draws, surfaces or textures to
    // report. The list of methods below still works, as it needs just the counts.
    if (!chip.only_counts) {
        // Gathered once, because report_surfaces adds up the uses and report_unknown lists the
        // methods.
        const std::vector<UnknownMethod> unknown = unknown_methods(chip);
        report_memory();
        report_frame_rate(chip.statistics.flips);
        report_surfaces(chip, unknown);
        report_triangles(chip.statistics);
        report_states();
        report_textures(chip);
        report_unknown(unknown);
        std::fprintf(stderr, "[PB] %u pushbuffer calls followed\n", buffer.calls);
    }
    if (std::getenv("RECOMP_PB_SCAN")) {
        report_methods(chip, buffer);
    }
}

}  // namespace nv2a
