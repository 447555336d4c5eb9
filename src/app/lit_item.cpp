// Goes from item to item by where the last frame has shown them. Dear ImGui can lead keys through a menu, too, but for
// it the item that they have reached and the one under the mouse are two, and each of its versions mixes them
// otherwise.
#include "app/lit_item.h"

#include <imgui_internal.h>

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "app/menu_input.h"

namespace app::lit {
namespace {

struct Place {
    ImGuiID id;
    ImRect area;
    ImRect seen;  // the part that is not scrolled away
    ImGuiWindow* window;
    bool is_in_list;  // that lies open over the others
};
using Places = std::vector<Place>;

Places places;  // of this frame's items so far, from top to bottom
ImGuiID lit = 0;
ImGuiID lit_below_list = 0;   // when the list closes
bool is_under_mouse = false;  // the lit one

constexpr std::size_t back = -1, on = 1;

bool are_in_line(const Place& a, const Place& b) {
    return a.window == b.window && a.area.Min.y < b.area.Max.y && b.area.Min.y < a.area.Max.y;
}

/// The place in the line above or below that lies nearest; the same one at the end.
std::size_t next_line(const Places& all, std::size_t from, std::size_t way) {
    std::size_t first = from;
    while (first < all.size() && are_in_line(all[first], all[from])) {
        first += way;
    }
    if (first >= all.size()) {
        return from;
    }
    const auto distance = [&](std::size_t i) { return std::abs(all[i].area.Min.x - all[from].area.Min.x); };
    std::size_t nearest = first;
    for (std::size_t i = first; i < all.size() && are_in_line(all[i], all[first]); i += way) {
        nearest = distance(i) < distance(nearest) ? i : nearest;
    }
    return nearest;
}

std::size_t neighbour(const Places& all, std::size_t from, std::size_t way) {
    const std::size_t next = from + way;
    return next < all.size() && are_in_line(all[next], all[from]) ? next : from;
}

/// The lit place. When it has gone, as settings do that no longer make sense, the one that is there instead.
std::size_t find_lit(const Places& all) {
    static std::size_t last = 0;
    auto found = std::ranges::find(all, lit, &Place::id);
    if (found == all.end()) {
        found = std::ranges::find(all, lit_below_list, &Place::id);
    }
    last = found != all.end() ? static_cast<std::size_t>(found - all.begin()) : std::min(last, all.size() - 1);
    return last;
}

/// What lies under the mouse. Beside all items it leaves the lit one, unless that has been scrolled out of sight:
/// the first one that is to be seen there takes over.
std::size_t find_pointed(const Places& all, std::size_t now) {
    const auto is_pointed = [](const Place& place) { return place.seen.Contains(ImGui::GetIO().MousePos); };
    const auto is_in_sight = [](const Place& place) { return place.seen.GetHeight() > place.area.GetHeight() / 2; };
    const auto takes_over = [&](const Place& place) { return place.window == all[now].window && is_in_sight(place); };
    auto found = std::ranges::find_if(all, is_pointed);
    is_under_mouse = found != all.end();
    if (!is_under_mouse && !is_in_sight(all[now])) {
        found = std::ranges::find_if(all, takes_over);
    }
    return found != all.end() ? static_cast<std::size_t>(found - all.begin()) : now;
}

/// Has an item look as if the mouse were on it, and the second time as before.
void swap_colours() {
    ImVec4* const colours = ImGui::GetStyle().Colors;
    std::swap(colours[ImGuiCol_Header], colours[ImGuiCol_HeaderHovered]);
    std::swap(colours[ImGuiCol_Button], colours[ImGuiCol_ButtonHovered]);
    std::swap(colours[ImGuiCol_FrameBg], colours[ImGuiCol_FrameBgHovered]);
    std::swap(colours[ImGuiCol_Tab], colours[ImGuiCol_TabHovered]);
}

/// Where the last item is, without a label beside it.
ImRect last_area() {
    return ImGui::GetCurrentContext()->LastItemData.NavRect;
}

bool is_disabled() {
    return ImGui::GetCurrentContext()->CurrentItemFlags & ImGuiItemFlags_Disabled;
}

}  // namespace

void follow_player() {
    Places all = std::exchange(places, {});
    const bool has_list = std::ranges::any_of(all, &Place::is_in_list);
    std::erase_if(all, [&](const Place& place) { return place.is_in_list != has_list; });
    if (all.empty()) {
        return;
    }
    std::size_t now = find_lit(all);
    if (mouse_leads()) {
        now = find_pointed(all, now);
    }
    lit = all[now].id;

    const std::pair<MenuMove, std::size_t> ways[] = {{MenuMove::up, next_line(all, now, back)},
                                                     {MenuMove::down, next_line(all, now, on)},
                                                     {MenuMove::left, neighbour(all, now, back)},
                                                     {MenuMove::right, neighbour(all, now, on)},
                                                     {MenuMove::confirm, now}};
    for (const auto& [move, next] : ways) {
        if (player_asks(move)) {
            light(all[next].id);
        }
    }
    if (player_asks(MenuMove::confirm)) {
        ImGui::GetCurrentContext()->NavNextActivateId = lit;
    }
    if (!has_list) {
        lit_below_list = lit;
    }
}

void light(ImGuiID id) {
    lit = id;
    is_under_mouse = false;
    leave_mouse();
}

void frame_last_item(Shape shape) {
    const f32 distance = shape == Shape::button ? 3 : 0, thickness = shape == Shape::button ? 2 : 1;
    ImRect frame = last_area();
    frame.Expand(distance);
    ImGui::GetWindowDrawList()->AddRect(frame.Min, frame.Max, ImGui::GetColorU32(ImGuiCol_NavHighlight), 0, 0,
                                        thickness);
}

Item::Item(const char* label, Shape shape)
    : id_(ImGui::GetID(label)), window_(ImGui::GetCurrentWindow()), shape_(shape) {
    if (lit == 0 && shape == Shape::line && !is_disabled()) {
        lit = id_;
    }
    needs_light_ = is_lit() && !is_under_mouse;
    if (needs_light_) {
        swap_colours();
    }
}

Item::~Item() {
    if (needs_light_) {
        swap_colours();
    }
    if (ImGui::GetCurrentWindow() != window_) {
        return;  // a list has opened, which is all that counts until it closes
    }
    if (needs_light_) {
        frame_last_item(shape_);
    }
    if (is_lit() && !mouse_leads()) {
        const bool is_first = places.empty() || places.back().window != window_;
        if (is_first) {
            ImGui::SetScrollY(0);  // shows the heading above it, too
        } else {
            ImGui::ScrollToItem();
        }
    }
    if (!is_disabled()) {
        ImRect seen = last_area();
        seen.ClipWith(window_->ClipRect);
        places.push_back({id_, last_area(), seen, window_, (window_->Flags & ImGuiWindowFlags_Popup) != 0});
    }
}

bool Item::is_lit() const {
    return id_ == lit;
}

}  // namespace app::lit
