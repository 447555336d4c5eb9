// An icon with a bar that shrinks, under the control of whoever shows it.
#include "title/hud/timed_icon.h"

#include <algorithm>
#include <array>

#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/caption_line.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_cover.h"
#include "title/system/game_state.h"

namespace title {

// Runs one shared widget whose bar follows a level between 0 and 1. Loading acquires the pictures,
// showing places a demand on those in use, and hiding drops it again. Callers change only the
// target level; the update moves the shown level towards it in small steps, and drawing reads the
// shown level. The pinned flag keeps the widget up even when it is not visible or its bar is
// empty.
constexpr s16 icon_count = std::size(TimedIcon{}.icons);

/// The picture of the chosen icon; null when there is none.
static Ptr<ResourceRecord> chosen_icon() {
    const s16 icon = timed_icon->icon;
    // An index outside 0 to 12, such as -1, gives null, which shows the widget without an icon.
    return icon >= 0 && icon < icon_count ? timed_icon->icons[icon] : nullptr;
}

/// The pictures that it shows now.
static std::array<Ptr<ResourceRecord>, 4> shown_pictures() {
    // Showing and hiding both use this list, so demands match only if the icon index stays
    // unchanged in between.
    return {timed_icon->bar, timed_icon->wide_panel, timed_icon->inner_panel, chosen_icon()};
}

constexpr Array<const Ptr<char>, 13> timed_icon_names{0x210F90};  // null where there is no picture

GUEST_FUNCTION(sub_000116E0, timed_icon_load);
void timed_icon_load() {
    timed_icon->visible = false;
    timed_icon->restart = nullptr;

    const FileFolder folder(hud_picture_folder);
    timed_icon->bar = resource_acquire_idle(Text{0x1FAB04, "bar.tga"});
    timed_icon->wide_panel = resource_acquire_idle(Text{0x1FAAF4, "wide panel.tga"});
    timed_icon->inner_panel = resource_acquire_idle(Text{0x1FAAE0, "inner panel.tga"});
    for (int i = 0; i < icon_count; ++i) {
        const Ptr<char> name = timed_icon_names[i];
        timed_icon->icons[i] = name ? resource_acquire_idle(name) : nullptr;
    }
}

GUEST_FUNCTION(sub_00011770, timed_icon_release);
void timed_icon_release() {
    // Hiding must come first, as it reads the picture pointers that are cleared below.
    timed_icon_hide();
    timed_icon->pinned = false;  // the fight that pinned it has ended with its level
    const auto release = [](Ptr<ResourceRecord>& picture) {
        resource_release_idle(picture);
        picture = nullptr;
    };
    release(timed_icon->bar);
    release(timed_icon->wide_panel);
    release(timed_icon->inner_panel);
    std::ranges::for_each(timed_icon->icons, release);
}

GUEST_FUNCTION(sub_00011890, timed_icon_show);
void timed_icon_show(s16 icon) {
    // Drops the demand on the previous icon while its index is still stored; after the assignment
    // below, the wrong picture would be dropped.
    timed_icon_hide();
    timed_icon->icon = icon;
    timed_icon->visible = true;
    timed_icon->shown_level = timed_icon->target_level = 1;
    for (const Ptr<ResourceRecord> picture : shown_pictures()) {
        resource_demand(picture);
    }
}

GUEST_FUNCTION(sub_00011830, timed_icon_hide);
void timed_icon_hide() {
    // Guards against dropping a demand that was never made, since this also runs when the widget
    // is already hidden.
    if (timed_icon->visible) {
        for (const Ptr<ResourceRecord> picture : shown_pictures()) {
            resource_drop_demand_later(picture);
        }
    }
    timed_icon->visible = false;
    timed_icon->shown_level = 0;
}

GUEST_FUNCTION(sub_000117D0, timed_icon_spend);
void timed_icon_spend(f32 step) {
    constexpr Number least_level{0x1FAB18, 0.0001};
    f32& level = timed_icon->target_level;
    level -= step;
    // A remainder of 0.0001 or less counts as empty: 0.30005 less 0.3 becomes 0. Without this, a
    // tiny rest would keep the bar above 0 and the widget up. A step of -0.3 from 0.9 is capped at
    // 1.
    if (!(level > least_level)) {
        level = 0;
    } else if (!(level < 1)) {
        level = 1;
    }
}

GUEST_FUNCTION(sub_00011820, timed_icon_set_callback);
void timed_icon_set_callback(Callback<void()> restart) {
    timed_icon->restart = restart;
}

GUEST_FUNCTION(sub_00011910, timed_icon_shown_level);
f64 timed_icon_shown_level() {
    return timed_icon->shown_level;
}

GUEST_FUNCTION(sub_00011920, timed_icon_target_level);
f64 timed_icon_target_level() {
    return timed_icon->target_level;
}

GUEST_FUNCTION(sub_00011930, timed_icon_is_up);
bool timed_icon_is_up() {
    return timed_icon->visible || timed_icon->pinned;
}

GUEST_FUNCTION(sub_00011950, timed_icon_restart);
void timed_icon_restart() {
    if (!timed_icon_is_up()) {
        return;
    }
    // Only the target jumps to full; the shown level climbs by 0.01 per update, so from 0.4 it
    // needs about 60.
    timed_icon->target_level = 1;
    if (timed_icon->restart) {
        timed_icon->restart();
    }
}

GUEST_FUNCTION(sub_00011980, timed_icon_update);
void timed_icon_update() {
    constexpr Number greatest_step{0x1FAB1C, 0.01};
    if (!timed_icon_is_up()) {
        return;
    }
    const f32 target = timed_icon->target_level, step = static_cast<f32>(greatest_step);
    f32& level = timed_icon->shown_level;
    // The clamp stops the last step from overshooting: from 0.505 towards 0.5, the result is 0.5
    // and not 0.495.
    level = level > target ? std::max(level - step, target) : std::min(level + step, target);
    // Tests the shown level rather than the target, so the bar visibly runs out before the widget
    // disappears.
    if (!(level > 0) && !timed_icon->pinned) {
        timed_icon_hide();
    }
}

GUEST_FUNCTION(sub_00011A00, timed_icon_draw);
void timed_icon_draw() {
    constexpr Number timed_icon_bar_left{0x1FAB20, 304};  // left edge of the full bar; its right edge is 560
    if (hud_is_covered() || *caption_text || !timed_icon_is_up()) {
        return;
    }
    const ResourceUse<TextureRecord> inner_panel(timed_icon->inner_panel), wide_panel(timed_icon->wide_panel),
        bar(timed_icon->bar), icon(chosen_icon());
    // Waits until every needed picture is available. A null icon by choice does not block drawing,
    // but a chosen one that is not ready does.
    if (!inner_panel || !wide_panel || !bar || (chosen_icon() && !icon)) {
        return;
    }

    constexpr Number bar_width{0x1FAB24, 256};
    // The right edge stays at 560 while the left one moves: at level 0.25 it lies at 304 + 0.75 *
    // 256 = 496, leaving a bar 64 wide.
    const f64 bar_left = timed_icon_bar_left + (1 - timed_icon->shown_level) * bar_width;
    render_reset_draw_state();
    screen_picture_draw(inner_panel, 288, 395, 592, 427);
    screen_picture_draw(wide_panel, 266, 395, 616, 427);
    screen_picture_draw(bar, static_cast<f32>(bar_left), 392, 560, 426);
    if (icon) {
        constexpr f32 size = 128;
        // Icons 8 and 9 have their own corners, up and to the left of the common one; the size
        // stays the same.
        const Vec2 corner = timed_icon->icon == 8   ? Vec2{502, 336}
                            : timed_icon->icon == 9 ? Vec2{487, 329}
                                                    : Vec2{522, 346};
        screen_picture_draw(icon, corner.x, corner.y, corner.x + size, corner.y + size);
    }
}

}  // namespace title
