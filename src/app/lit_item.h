// Which item of the settings is lit: the one that the mouse points at, or where keys and pad have led since. Only this
// place knows it, and all that the player presses acts on that item.
//
//   lit::follow_player();  // at the begin of a frame
//   ...
//   const lit::Item item("Close");
//   return ImGui::Button("Close");
#pragma once

#include <imgui.h>

struct ImGuiWindow;

namespace app::lit {

/// Lights another item when the player leads there, and presses the lit one when he confirms.
void follow_player();

/// Leads keys and pad to an item, or for 0 to the first line that is drawn next.
void light(ImGuiID id);

enum class Shape { button, line };

/// Draws a frame around the last item, which tells that keys and pad press it.
void frame_last_item(Shape shape = Shape::button);

/// Lives while an item is drawn that has this label.
class Item {
  public:
    explicit Item(const char* label, Shape shape = Shape::button);
    ~Item();
    Item(const Item&) = delete;
    Item& operator=(const Item&) = delete;

    bool is_lit() const;

    /// Whether it is lit though the mouse is not on it. Dear ImGui would not show that.
    bool needs_light() const { return needs_light_; }

  private:
    ImGuiID id_;
    ImGuiWindow* window_;
    Shape shape_;
    bool needs_light_;
};

}  // namespace app::lit
