// The dark panel behind menus.
#include "title/menus/menu_panel.h"

#include "support/drawing_test.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

using MenuPanelTest = DrawingTest;

TEST_F(MenuPanelTest, EachMenuHasItsOwn) {
    // The quest notice gets a panel but does not count as having one switched on, so the flag is
    // checked apart from the drawing.
    const struct {
        GameState state;
        f32 left;
        u32 colour;
        bool is_on;
    } cases[] = {
        {GameState::paused, 60, 0x80000000, true},
        {GameState::collectibles, 0, 0xFF000000, true},
        {GameState::quest_notice, 150, 0x80000000, false},
    };
    for (const auto& [state, left, colour, is_on] : cases) {
        *game_state = state;
        renderer->vertices.clear();
        menu_panel_draw();
        // Six vertices are one rectangle.
        ASSERT_EQ(renderer->vertices.size(), 6u) << state;
        EXPECT_EQ(renderer->vertices[0].position.x, left) << state;
        // Opacity is the top byte and may be off by one through rounding: for 0x80, which is 128,
        // anything from 127 to 129 passes.
        EXPECT_NEAR(renderer->vertices[0].colour >> 24, colour >> 24, 1) << state;
        EXPECT_EQ(*menu_panel_is_on, is_on) << state;
    }
    *game_state = GameState::playing;
    // During play nothing at all is drawn.
    renderer->vertices.clear();
    menu_panel_draw();
    EXPECT_TRUE(renderer->vertices.empty());
}

}  // namespace
