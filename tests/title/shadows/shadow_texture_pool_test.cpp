// The textures that shadows share.
#include "title/shadows/shadow_texture_pool.h"

#include <set>

#include "support/drawing_test.h"
#include "title/drawing/gamma_ramp.h"
#include "title/drawing/texture_record.h"
#include "title/shadows/shadow_pass.h"
#include "title/shadows/shadow_record.h"

using namespace title;

namespace {

// Follows one pool of shadow textures through its whole life, then checks the gamma ramp kept by
// the renderer. The pool test is a single chain of create, resize, take, return, restore and
// release, and its steps rely on what the earlier ones left in the pool and its globals. The gamma
// test reads a different colour channel for each setting.
class ShadowTextureTest : public DrawingTest {};

TEST_F(ShadowTextureTest, ShadowsShareTextures) {
    *shadow_limit = 30;
    shadow_texture_pool_create();
    // The limit of 30 drops to the 3 textures of the pool here, and releasing the pool at the end
    // brings the 30 back.
    shadow_texture_pool_resize(64, 3);
    EXPECT_EQ(*shadow_limit, 3u);
    const Ptr<ShadowInstance> shadows = heap_new<ShadowInstance>(4);
    const Ptr<ShadowParams> large = heap_new<ShadowParams>();
    large->texture_size = 256;
    shadows[1].params = large;
    std::set<u32> textures;
    for (ShadowInstance& shadow : items(shadows, 4)) {
        shadow.texture = shadow_texture_pool_take(Ptr<ShadowInstance>::of(shadow));
        textures.insert(shadow.texture.address);
    }
    // Three textures and the null that the fourth shadow gets make four different addresses.
    EXPECT_EQ(textures.size(), 4u);
    EXPECT_EQ(shadows[0].texture->width, 64);
    EXPECT_EQ(shadows[1].texture->width, 256);
    EXPECT_FALSE(shadows[3].texture);
    shadow_texture_pool_return(shadows + 2);
    // With the pool used up, the texture just returned is the one handed out next.
    EXPECT_EQ(shadow_texture_pool_take(shadows + 3), shadows[2].texture);

    shadow_texture_pool_restore();
    EXPECT_EQ(*shadow_texture_edge, 256u);
    EXPECT_EQ(*shadow_texture_count, 7u);
    shadow_texture_pool_release();
    EXPECT_EQ(*shadow_limit, 30u);
    EXPECT_FALSE(*take_shadow_texture || *first_shadow_texture);
}

TEST_F(ShadowTextureTest, GammaKeepsBlackAndWhite) {
    gamma_ramp_set(1);
    for (int i = 0; i < 256; ++i) {
        EXPECT_NEAR(renderer->gamma.channels[0][i], i, 1);
    }
    gamma_ramp_set(1.5f);
    // Middle grey 128 has to rise above 140 at 1.5 and fall below 116 at 0.5, while 0 and 255 stay
    // in place.
    EXPECT_GT(renderer->gamma.channels[1][128], 140);
    gamma_ramp_set(0.5f);
    EXPECT_LT(renderer->gamma.channels[2][128], 116);
    EXPECT_EQ(renderer->gamma.channels[2][0], 0);
    EXPECT_NEAR(renderer->gamma.channels[2][255], 255, 1);
}

}  // namespace
