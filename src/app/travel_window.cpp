// Draws the list as it is in this moment: places open while others play.
#include "app/travel_window.h"

#include <imgui.h>

#include <string>
#include <vector>

#include "app/menu_input.h"
#include "app/multiworld.h"

namespace app {
namespace {

// Shows the travel places in a centred window and turns a choice into a travel request. In each
// frame draw_travel reads the places afresh and moves a cursor over them, then draw_place draws
// each one and reports whether it was chosen. Only the cursor lasts from frame to frame, so it is
// an index into a list that may have changed meanwhile.
std::vector<TravelEntry> read_places() {
    std::vector<TravelEntry> places;
    // The number of places read so far is the next index to ask for; the first one refused ends
    // the list.
    for (TravelEntry entry; read_travel_entry(static_cast<u32>(places.size()), entry);) {
        places.push_back(entry);
    }
    return places;
}

/// Whether the player has chosen the place.
bool draw_place(const TravelEntry& place, bool is_at_cursor, bool has_moved) {
    if (place.is_indented) {
        ImGui::Indent(1.5f * ImGui::GetFontSize());
    }
    ImGui::BeginDisabled(!place.is_owned);
    const std::string label = std::string(place.name) + (place.is_owned ? "" : "  (locked)");
    const bool is_chosen = ImGui::Selectable(label.c_str(), is_at_cursor);
    ImGui::EndDisabled();
    // Scrolls only in the frame of a move, or the list would jump back whenever the player scrolls
    // it by mouse.
    if (is_at_cursor && has_moved) {
        ImGui::SetScrollHereY();
    }
    if (place.is_indented) {
        ImGui::Unindent(1.5f * ImGui::GetFontSize());
    }
    // A disabled Selectable reports no click, but confirm does not go through ImGui, so ownership
    // has to be tested here again.
    return is_chosen || (is_at_cursor && place.is_owned && player_asks(MenuMove::confirm));
}

}  // namespace

bool draw_travel() {
    static s32 cursor = -1;  // none
    const bool is_in_level = player_can_travel();
    const std::vector<TravelEntry> places = is_in_level ? read_places() : std::vector<TravelEntry>();
    const s32 before = cursor;
    const s32 count = static_cast<s32>(places.size());
    if (player_presses(MenuMove::up)) {
        // From none (-1) or the first place it goes to the last one; with an empty list that is -1
        // again.
        cursor = cursor > 0 ? cursor - 1 : count - 1;
    }
    if (player_presses(MenuMove::down)) {
        cursor = cursor < count - 1 ? cursor + 1 : 0;
    }

    const ImVec2 display = ImGui::GetIO().DisplaySize;
    ImGui::SetNextWindowPos({display.x / 2, display.y / 2}, ImGuiCond_Always, {0.5f, 0.5f});
    ImGui::SetNextWindowSize({0.42f * display.x, 0.75f * display.y});
    bool stays = true;
    ImGui::Begin("Fenmoor Travel", &stays,
                 ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoCollapse |
                     ImGuiWindowFlags_NoSavedSettings);
    if (const std::string advice = multiworld_advice(); !advice.empty()) {
        ImGui::TextWrapped("%s", advice.c_str());
    } else if (!is_in_level) {
        ImGui::TextWrapped("Begin or load a game first: then you can travel.");
    } else if (!multiworld_is_active()) {
        ImGui::TextWrapped("Not connected to an Archipelago slot: days and set pieces open as their unlocks arrive.");
    }
    for (u32 i = 0; i < places.size(); ++i) {
        // The index keeps the ImGui ids of places with equal labels apart.
        ImGui::PushID(static_cast<int>(i));
        if (draw_place(places[i], static_cast<s32>(i) == cursor, cursor != before)) {
            request_travel(i);
            stays = false;
        }
        ImGui::PopID();
    }
    ImGui::Separator();
    // With &= the button is still drawn in the frame in which a place was chosen, as && would skip
    // it.
    stays &= !ImGui::Button("Close") && !player_asks(MenuMove::back);
    ImGui::PushStyleColor(ImGuiCol_Text, ImGui::GetStyleColorVec4(ImGuiCol_TextDisabled));
    ImGui::TextWrapped("With thanks to everybody who finds your unlocks.");
    ImGui::PopStyleColor();
    ImGui::End();
    // Closing forgets the cursor, so the window opens next time with no place marked.
    cursor = stays ? cursor : -1;
    return stays;
}

}  // namespace app
