// What the title's thread spends on drawing, with a renderer that only takes note, as the one on its own thread does.
#include <benchmark/benchmark.h>

#include "start_drawing.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/system/heap.h"
#include "title/text/text_font.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

/// 5,000 sprites in ten lists, as effects have them. The argument: SpriteFlags.
void FrameOf5000Sprites(benchmark::State& state) {
    start_drawing();
    constexpr u32 list_count = 10, sprite_count = 500;
    const Ptr<Sprite> sprites = heap_new<Sprite>(sprite_count);
    for (u32 i = 0; i < sprite_count; ++i) {
        // 7919 and 500 have no common factor, so the 500 sprites get each depth from 1 to 500
        // once, in mixed order: 1, 420, 339 and so on. Sorting thus has real work to do.
        const f32 depth = static_cast<f32>(1 + i * 7919 % sprite_count);
        sprites[i] = {{1, 2, depth}, 0xFFFFFFFF, {0, 0}, {1, 1}, 1, 1, i % 32};
    }
    // All ten lists of a frame are drawn through this one record.
    const Ptr<BufferRecord> list = buffer_record_create(sprite_count);
    for (auto _ : state) {
        for (u32 i = 0; i < list_count; ++i) {
            render_set_world(identity);
            sprite_batch_draw_standard(list, sprites, static_cast<u32>(state.range(0)));
        }
        sprite_batch_swap();
    }
    buffer_record_destroy(list);
    heap_free(sprites);
}
BENCHMARK(FrameOf5000Sprites)->Arg(0)->Arg(SpriteFlags::sorted)->Unit(benchmark::kMicrosecond);

/// The vertices of 1,000 glyphs, in runs of 20.
void FrameOf1000ScreenRectangles(benchmark::State& state) {
    start_drawing();
    for (auto _ : state) {
        for (int run = 0; run < 50; ++run) {
            // The run ends when this object goes out of scope, so it must live inside the loop: 50
            // runs of 20 quads make the 1,000.
            const PrimitiveRun text(PrimitiveKinds::screen_triangles);
            for (int i = 0; i < 20; ++i) {
                // All four corners are equal, so the quads have no area; what counts is the
                // handling of their vertices.
                const BatchVertex corner{{1, 2, 1}, 0xFFFFFFFF, {0, 0}};
                text.add_quad(corner, corner, corner, corner);
            }
        }
        primitive_batch_swap();
    }
}
BENCHMARK(FrameOf1000ScreenRectangles)->Unit(benchmark::kMicrosecond);

/// 1,000 glyphs in 25 texts, with all that a text needs.
void FrameOf1000Glyphs(benchmark::State& state) {
    start_drawing();
    const Ptr<FontRecord> font = heap_new<FontRecord>();
    // All glyphs get the same size, so the cost does not depend on which letters the text has.
    std::ranges::fill(font->glyphs, FontGlyph{10, 16, 0, 0});
    font->line_height = font->texture_width = font->texture_height = 128;
    text_set_font(font);
    text_reset_material(4, 5);
    text_use_whole_screen();
    text_set_wrapped_layout(1, 1);
    text_set_scale(0.5f);
    const GuestText text("%d beans, and a chest in the castle, no.");
    for (auto _ : state) {
        for (int i = 0; i < 25; ++i) {
            text_set_pen(320, 240);
            // The remainder keeps the number at one digit, so each text has 39 characters with its
            // spaces: 975 in a frame.
            text_layout_draw_formatted(text, i % 10);
        }
        primitive_batch_swap();
    }
    // Without this check, a text that draws nothing would pass for a very fast one.
    if (*drawn_triangle_count == 0) {
        state.SkipWithError("there are no glyphs");
    }
    heap_free(font);
}
BENCHMARK(FrameOf1000Glyphs)->Unit(benchmark::kMicrosecond);

}  // namespace
