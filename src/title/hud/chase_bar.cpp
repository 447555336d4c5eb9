// The pictures of the chase bar, and where the flight wants them.
#include "title/hud/chase_bar.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_cover.h"

namespace title {

constexpr Ptr<char> picture_names[] = {Text{0x1FB010, "track.tga"}, Text{0x1FB000, "runner1.tga"},
                                       Text{0x1FAFF4, "runner2.tga"}, Text{0x1FAFE0, "runner3.tga"}};

constexpr Array<Ptr<ResourceRecord>, 4> chase_bar_pictures{0x322D18};

static std::span<Ptr<ResourceRecord>> pictures() {
    return chase_bar_pictures.first(std::size(picture_names));
}

GUEST_FUNCTION(sub_0001A580, chase_bar_load);
void chase_bar_load() {
    *chase_bar_is_visible = false;
    const FileFolder folder(hud_picture_folder);
    for (u32 i = 0; i < std::size(picture_names); ++i) {
        chase_bar_pictures[i] = resource_acquire_idle(picture_names[i]);
    }
}

GUEST_FUNCTION(sub_0001A5E0, chase_bar_release);
void chase_bar_release() {
    chase_bar_hide();
    for (Ptr<ResourceRecord>& picture : pictures()) {
        resource_release_idle(picture);
        picture = nullptr;
    }
}

constexpr Ptr<u8> chase_bar_choice{0x322D3C};  // what the caller asked for when it was shown
constexpr Ptr<f32> chase_bar_value{0x322D38};  // set when the widget is shown; its drawing is not known

GUEST_FUNCTION(sub_0001A950, chase_bar_show);
void chase_bar_show(u8 choice) {
    constexpr Number start_value{0x1FAFDC, 5000};
    if (!*chase_bar_is_visible) {
        for (const Ptr<ResourceRecord> picture : pictures()) {
            resource_demand(picture);
        }
    }
    *chase_bar_choice = choice;
    *chase_bar_is_visible = true;
    *chase_bar_value = static_cast<f32>(start_value);
}

GUEST_FUNCTION(sub_0001A9D0, chase_bar_hide);
void chase_bar_hide() {
    if (*chase_bar_is_visible) {
        for (const Ptr<ResourceRecord> picture : pictures()) {
            resource_drop_demand_later(picture);
        }
    }
    *chase_bar_is_visible = false;
}

constexpr Array<f32, 2> chase_bar_distances{0x322D30};  // two distances on one scale, which place the icons

GUEST_FUNCTION(sub_0001A9B0, chase_bar_set_position);
void chase_bar_set_position(f32 first, f32 second) {
    chase_bar_distances[0] = first;
    chase_bar_distances[1] = second;
}

/// A bar, and on it the two who chase each other: the nearer they are to their goal, the farther to the right.
static void draw() {
    if (!*chase_bar_is_visible || hud_is_covered()) {
        return;
    }
    const ResourceUse<TextureRecord> bar(chase_bar_pictures[0]), first(chase_bar_pictures[1]),
        second(chase_bar_pictures[*chase_bar_choice ? 3 : 2]);
    if (!bar || !first || !second) {
        return;
    }
    constexpr f32 left = 192, top = 40, width = 256, height = 32;
    render_set_world(identity);
    render_reset_draw_state();
    screen_picture_draw(bar, left, top, left + width, top + height);
    const auto draw_icon = [&](Ptr<TextureRecord> icon, f64 distance) {
        const f64 share = *chase_bar_value > 0 ? std::clamp(distance / *chase_bar_value, 0.0, 1.0) : 0;
        const f32 x = static_cast<f32>(left + (width - height) * share);
        screen_picture_draw(icon, x, top, x + height, top + height);
    };
    draw_icon(first, chase_bar_distances[0]);
    draw_icon(second, chase_bar_distances[1]);
}
GUEST_SUBSTITUTE(sub_0001A630, draw);

}  // namespace title
