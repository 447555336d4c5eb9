// How runs of vertices share a buffer.
#include "title/drawing/primitive_batch.h"

#include "support/drawing_test.h"
#include "title/drawing/screen_box.h"

using namespace title;

namespace {

// Draws numbered vertices through PrimitiveRun and checks how they are split among draw calls when
// the shared buffer runs full. The helper fill_up_to moves the vertex count close to the capacity,
// and draw then returns the numbers that arrived, one list for each call. The buffer's state is
// global, so a test sets the room anew before each run that depends on it. Further tests cover the
// change of buffers, packed colours and boxes on the screen.
class PrimitiveBatchTest : public DrawingTest {
  protected:
    /// Draws a run whose vertices are numbered by their x, and returns the numbers that arrive, run by run.
    std::vector<std::vector<int>> draw(PrimitiveKind kind, int count) {
        renderer->draws.clear();
        renderer->vertices.clear();
        {
            // The run ends with this block, so its last vertices are drawn before they are read
            // below.
            const PrimitiveRun run(kind);
            for (int i = 0; i < count; ++i) {
                run.add({{static_cast<f32>(i), 0, 0}});
            }
        }
        std::vector<std::vector<int>> numbers;
        // The vertices of all the calls lie in one sequence, so the iterator goes on from call to
        // call.
        auto vertex = renderer->vertices.begin();
        for (const auto& [state, call] : renderer->draws) {
            for (u32 i = 0; i < call.count; ++i) {
                if (i == 0) {
                    numbers.emplace_back();
                }
                numbers.back().push_back(static_cast<int>(vertex++->position.x));
            }
        }
        return numbers;
    }

    /// Leaves so much room in the buffer.
    static void fill_up_to(u32 rest) { *batch_vertex_count = *batch_capacity - rest; }
};

using Runs = std::vector<std::vector<int>>;

TEST_F(PrimitiveBatchTest, StripsGoOnInAnEmptiedBuffer) {
    fill_up_to(4);
    // The new call repeats vertex 3, or the line from 3 to 4 would be missing.
    EXPECT_EQ(draw(PrimitiveKind::line_strip, 6), (Runs{{0, 1, 2, 3}, {3, 4, 5}}));
    fill_up_to(4);
    EXPECT_EQ(draw(PrimitiveKind::triangle_strip, 6), (Runs{{0, 1, 2, 3}, {2, 3, 4, 5}}));
    fill_up_to(5);
    // Triangles of a strip change their winding in turn. Triangle 3, 4, 5 was the fourth one, so
    // it has to stand at an odd place again. The doubled 3 puts an empty triangle before it.
    EXPECT_EQ(draw(PrimitiveKind::triangle_strip, 6), (Runs{{0, 1, 2, 3, 4}, {3, 3, 4, 5}})) << "keeps its winding";
}

TEST_F(PrimitiveBatchTest, ListsAreNeverTorn) {
    // With 7 or 8 places, one or two stay unused, as a whole triangle does not fit in them.
    for (const u32 rest : {3u, 6u, 7u, 8u}) {
        fill_up_to(rest);
        for (const std::vector<int>& run : draw(PrimitiveKind::triangles, 12)) {
            EXPECT_EQ(run.size() % 3, 0u) << rest;
            EXPECT_EQ(run[0] % 3, 0) << rest;
        }
        // No vertex may be lost or drawn twice by the split.
        EXPECT_EQ(renderer->vertices.size(), 12u) << rest;
    }
    fill_up_to(3);
    // Only one line fits in three places, so the second goes to the emptied buffer, and the single
    // fifth vertex is dropped.
    EXPECT_EQ(draw(PrimitiveKind::lines, 5), (Runs{{0, 1}, {2, 3}})) << "half a line is not drawn";
    EXPECT_EQ(draw(PrimitiveKind::points, 0), Runs{});
}

TEST_F(PrimitiveBatchTest, BuffersTakeTurns) {
    draw(PrimitiveKind::triangles, 6);
    const Ptr<hle::GraphicsResource> first = *batch_buffer;
    EXPECT_EQ(*batch_vertex_count, 6u);
    primitive_batch_swap();
    EXPECT_NE(*batch_buffer, first);
    EXPECT_EQ(*batch_vertex_count, 0u);
    // There are two buffers, so the second swap comes back to the first.
    primitive_batch_swap();
    EXPECT_EQ(*batch_buffer, first);
}

TEST_F(PrimitiveBatchTest, ColoursAreRoundedAndWrap) {
    // Alpha is in the top byte, then red, green and blue; 0.5 * 255 = 127.5 is rounded up to 0x80.
    EXPECT_EQ(primitive_batch_pack_colour(1, 0.5f, 0, 1), 0xFFFF8000u);
    // Only the low byte is kept: 2 * 255 = 0x1FE gives 0xFE and -255 gives 0x01. NaN and 1e30
    // become 0.
    EXPECT_EQ(primitive_batch_pack_colour(2, NAN, 1e30f, -1), 0x01FE0000u);
}

TEST_F(PrimitiveBatchTest, BoxesCoverTheirPartOfTheScreen) {
    const Vec2 first{0, 0.25f}, last{1, 0.75f};
    const Vec4 red{1, 0, 0, 1};
    screen_box_draw(10, 20, 30, 40, &first, &last, &red, 0.5f);
    // Two triangles that share the corners at the lower right and the upper left, each as x, y and
    // its place in the texture.
    const Vec4 corners[] = {{10, 20, 0, 0.25f}, {30, 20, 1, 0.25f}, {30, 40, 1, 0.75f},
                            {30, 40, 1, 0.75f}, {10, 40, 0, 0.75f}, {10, 20, 0, 0.25f}};
    ASSERT_EQ(renderer->vertices.size(), std::size(corners));
    for (std::size_t i = 0; i < std::size(corners); ++i) {
        const BatchVertex& vertex = renderer->vertices[i];
        EXPECT_EQ(distance(Vec4{vertex.position.x, vertex.position.y, vertex.texture.x, vertex.texture.y}, corners[i]),
                  0)
            << i;
        EXPECT_EQ(vertex.colour, 0xFFFF0000u);
    }
    Mat4 projection;
    hle::d3d_get_transform(hle::transform_projection, projection);
    // Drawing the box needs transforms of its own, which must not stay set for what is drawn
    // afterwards.
    EXPECT_EQ(projection.rows[0].x, projection_transform->rows[0].x) << "the world's transforms are back";
}

}  // namespace
