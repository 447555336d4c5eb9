// Which sprites are drawn, in which order, and where their corners lie.
#include "title/drawing/sprite_batch.h"

#include "support/drawing_test.h"

using namespace title;

namespace {

// Sprites are written to a list, drawn as a batch, and read back from the renderer of the fixture,
// which keeps four corners per sprite. The view is the identity, so a sprite's z is its distance
// from the camera. The set-up acquires the sprite buffers once, and drawing yields sprites only
// while such a use is held.
class SpriteBatchTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        sprite_batch_acquire();
        *view_transform = identity;
    }

    /// Draws sprites at these distances, each 2 wide and 4 high; returns the distances of those that arrive.
    std::vector<f32> draw(const std::vector<f32>& distances, u32 flags) {
        const auto count = static_cast<u32>(distances.size());
        const Ptr<Sprite> sprites = heap_new<Sprite>(count);
        for (u32 i = 0; i < count; ++i) {
            sprites[i] = {.position = {0, 0, distances[i]}, .texture_end = {1, 1}, .half_width = 1, .half_height = 2};
            sprites[i].turn = turn;
            // The colour carries the index, so that sprites at the same distance can be told
            // apart.
            sprites[i].colour = i;
        }
        const Ptr<BufferRecord> list = buffer_record_create(count);
        renderer->sprites.clear();
        sprite_batch_draw_standard(list, sprites, flags);
        buffer_record_destroy(list);
        heap_free(sprites);
        std::vector<f32> drawn;
        // The four corners of a sprite share its z here, so the first one is enough.
        for (std::size_t i = 0; i < renderer->sprites.size(); i += 4) {
            drawn.push_back(renderer->sprites[i].position.z);
        }
        return drawn;
    }

    u32 turn = 0;
};

TEST_F(SpriteBatchTest, DrawsWhatLiesBeforeTheCamera) {
    const std::vector<f32> distances{5, -1, 9, 0, 7};
    // Without sorting the list is drawn from its end, and distances of 0 and below are left out.
    // With sorting the farthest comes first, and 0 is kept.
    EXPECT_EQ(draw(distances, 0), (std::vector<f32>{7, 9, 5}));
    EXPECT_EQ(draw(distances, SpriteFlag::sorted), (std::vector<f32>{9, 7, 5, 0}));
    draw({5, 5}, SpriteFlag::sorted);
    EXPECT_EQ(renderer->sprites[0].colour, 0u) << "equally far ones are drawn in their order";
    Mat4 behind = identity;
    // The world matrix moves the sprites 6 nearer: 9 and 7 arrive as 3 and 1, while 5 falls behind
    // the camera. With the in_world flag the matrix is not applied, so three remain.
    behind.translation().z = -6;
    render_set_world(behind);
    EXPECT_EQ(draw(distances, 0), (std::vector<f32>{1, 3}));
    EXPECT_EQ(draw(distances, SpriteFlag::in_world).size(), 3u);
}

TEST_F(SpriteBatchTest, CornersTurn) {
    draw({5}, 0);
    EXPECT_EQ(renderer->sprites[0].position.x, -1);
    EXPECT_EQ(renderer->sprites[0].position.y, -2);
    EXPECT_EQ(renderer->sprites[2].texture.x, 1);
    turn = 8 + 32;  // a quarter of a full turn
    draw({5}, 0);
    // A quarter turn takes (-1, -1) to (1, -1). The half height of 2 does not show here: turned
    // corners use the half width both ways.
    const Vec2 corners[] = {{1, -1}, {-1, -1}, {-1, 1}, {1, 1}};
    for (int i = 0; i < 4; ++i) {
        EXPECT_NEAR(renderer->sprites[i].position.x, corners[i].x, 0.001f) << i;
        EXPECT_NEAR(renderer->sprites[i].position.y, corners[i].y, 0.001f) << i;
    }
}

TEST_F(SpriteBatchTest, GoesOnInTheOtherBuffer) {
    const Ptr<hle::GraphicsResource> before = *sprite_buffer;
    // A buffer takes 6000 sprites, so the last one goes into the other buffer with a draw of its
    // own.
    EXPECT_EQ(draw(std::vector<f32>(6001, 5), 0).size(), 6001u);
    EXPECT_EQ(renderer->draws.size(), 2u);
    EXPECT_NE(*sprite_buffer, before);
    EXPECT_EQ(*batched_sprite_count, 1u);

    // The swap leads back to the buffer with the first 6000, which has to be waited for before it
    // is overwritten. The second draw goes on in the same buffer without another wait.
    sprite_batch_swap();  // as at the frame's end
    renderer->waited.clear();
    draw({5}, 0);
    draw({5}, 0);
    EXPECT_EQ(renderer->waited, std::vector{before.address}) << "once, for the first 6000";
}

TEST_F(SpriteBatchTest, BuffersLiveAsLongAsTheyAreUsed) {
    // This is the second use after that of the set-up, so one release leaves the buffers alive.
    sprite_batch_acquire();
    sprite_batch_release();
    EXPECT_EQ(draw({5}, 0).size(), 1u);
    sprite_batch_release();
    // One release more than there were uses; this, the swap and the draw must all do without
    // buffers.
    sprite_batch_release();
    sprite_batch_swap();
    EXPECT_EQ(draw({5}, 0).size(), 0u);
}

}  // namespace
