// Shapes of the menus over a picture.
#include "gpu/menu_painter.h"

#include <imgui.h>

#include "platform/graphics/canvas.h"

namespace {

// Gives each test an ImGui context of its own and puts the earlier one back afterwards, so that
// nothing of a test's frame reaches other users of ImGui in the process.
class MenuPainterTest : public Canvas {
  protected:
    MenuPainterTest() {
        ImGui::SetCurrentContext(own_);
        ImGui::GetIO().DisplaySize = {size, size};
        // NewFrame needs a font atlas that is built, even when no text is drawn.
        ImGui::GetIO().Fonts->Build();
        ImGui::GetIO().IniFilename = nullptr;  // it would keep a file
    }
    ~MenuPainterTest() override {
        ImGui::GetIO().BackendRendererUserData = nullptr;  // the painter has gone
        ImGui::SetCurrentContext(before_);
        ImGui::DestroyContext(own_);
    }

  private:
    // Must be declared before own_: CreateContext makes the new context current when there was
    // none, and this would then remember the wrong one.
    ImGuiContext* const before_ = ImGui::GetCurrentContext();
    ImGuiContext* const own_ = ImGui::CreateContext();
};

TEST_F(MenuPainterTest, MixesShapesWithThePictureWithinTheirClip) {
    const std::vector<u32> green(size * size, 0xFF00'FF00);
    graphics::texture_update(*commands, *target, {}, {}, green.data());
    ImGui::NewFrame();
    ImDrawList& list = *ImGui::GetForegroundDrawList();
    list.AddRectFilled({0, 0}, {4, 4}, IM_COL32(255, 0, 0, 255));
    list.PushClipRect({8, 8}, {12, 16});
    list.AddRectFilled({8, 8}, {16, 16}, IM_COL32(0, 0, 255, 128));
    list.PopClipRect();
    ImGui::Render();
    gpu::MenuPainter painter(device(), *commands);
    painter.draw(*target, *ImGui::GetDrawData());

    const std::vector<u32> picture = pixels(*target);
    const auto at = [&](u32 x, u32 y) { return picture[y * size + x]; };
    EXPECT_EQ(at(2, 2), 0xFFFF'0000);
    EXPECT_EQ(at(6, 2), 0xFF00'FF00);
    // Blue with alpha 128 over green: 128 / 255 leaves 0x80 of blue and 0x7F of green.
    EXPECT_EQ(at(10, 14), 0xFF00'7F80);
    // Inside the blue rectangle, but right of the clip, which ends at x = 12.
    EXPECT_EQ(at(14, 14), 0xFF00'FF00);
}

}  // namespace
