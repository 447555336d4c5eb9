// What the program adds to the pad that the title obeys: looks by mouse, the tool, cutscene skip, the multiworld.
#include <algorithm>
#include <cmath>

#include "app/host_pads.h"
#include "app/menu_state.h"
#include "app/pad_mapping.h"
#include "extras/checked_reads.h"
#include "extras/cutscene_skip.h"
#include "extras/menu_pages.h"
#include "extras/multiworld_calls.h"
#include "extras/trainer/trainer_pad.h"
#include "hle/extras.h"
#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace hle {

u32 leading_port() {
    constexpr s32 port_count = 4;
    const s32 port = *title::active_port;
    return port > 0 && port < port_count ? static_cast<u32>(port) : 0;
}

void lead_by_used_pad(u32 port, const app::PadState& pad) {
    const bool has_chosen = *title::active_port >= 0;
    const app::PadUse leading = app::pad_use(leading_port());
    const bool asks_to_lead = app::get_inputs(pad)[app::PadStart] && !leading.now;
    if (has_chosen && app::pad_use(port).now && (asks_to_lead || !leading.ever)) {
        *title::active_port = static_cast<s32>(port);
    }
}

/// Where the stick leads no steps the player needs all of it, also when the hero sneaks: to steer a flight, to push a
/// thing, to look round.
static bool hero_walks() {
    using title::HeroState;
    constexpr s32 without_steps[] = {HeroState::flying, HeroState::pushing, HeroState::riding, HeroState::at_wall};
    const Ptr<title::ActorRecord> hero = extras::checked(*title::hero_actor);
    const auto controller = hero ? extras::checked(hero->controller.as<title::HeroController>()) : nullptr;
    const bool takes_steps = !controller || std::ranges::count(without_steps, s32{controller->state}) == 0;
    return takes_steps && *title::camera_mode != title::CameraMode::look_around;
}

/// As soon as he is about to look no longer, the stick must be at rest, or he would turn round.
static bool hero_looks_round() {
    return *title::camera_mode == title::CameraMode::look_around &&
           *title::next_camera_mode == title::CameraMode::look_around;
}

void note_game_state() {
    app::game_menu_back = extras::menu_find_back_input();
    app::game_menu_confirm = extras::menu_find_confirm_input();
    app::game_menu_extras = extras::menu_find_extra_inputs();
    app::game_menu_lies_across = extras::menu_lies_across();
    app::hero_walks = hero_walks();
    app::hero_looks_round = hero_looks_round();
}

/// The game takes small tilts for a stick at rest, and would not see a mouse that moves slowly.
static void begin_beyond_dead_zone(app::PadStick& stick, title::PadControl axis) {
    const Ptr<title::InputDevice> pad = title::pad_controllers[leading_port()];
    const f32 x = static_cast<f32>(stick.x) / 32767, y = static_cast<f32>(stick.y) / 32767;
    const f32 tilt = std::min(std::hypot(x, y), 1.0f);
    if (pad && pad->controls && tilt > 0) {
        const f32 dead_zone = pad->controls[axis].dead_zone;
        const f32 scale = (dead_zone + (1 - dead_zone) * tilt) / tilt;
        stick = app::stick_at(x * scale, y * scale);
    }
}

/// Through his eyes the hero looks as far aside as the left stick is pushed, and down when that is pushed up.
static void look_by_mouse(app::PadState& pad) {
    const app::PadStick eyes = app::eyes_led_by_mouse();
    if (eyes != app::PadStick{}) {
        pad.left = {eyes.x, static_cast<s16>(-eyes.y)};
        begin_beyond_dead_zone(pad.left, title::PadControl::left_stick_x);
    }
}

void change_leading_pad(app::PadState& pad, app::PadState& host_pad) {
    if (app::mouse_leads_right_stick()) {
        begin_beyond_dead_zone(pad.right, title::PadControl::right_stick_x);
    }
    look_by_mouse(pad);
    extras::trainer_press(pad);
    pad.buttons = extras::cutscene_skip_pad(pad.buttons);
    extras::multiworld_pad(pad);
    extras::trainer_press(host_pad);
}

}  // namespace hle
