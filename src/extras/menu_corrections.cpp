// Keeps the game's own menus from answering for the player and from leaving him behind a movie, and its display from
// subtitles that scroll on while nobody speaks, from an animation that has run out before it begins, from captions that
// never fade in or name what the button does not do, and from changing too fast when pictures follow each other faster
// than on the console.
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/hud/action_hud.h"
#include "title/hud/caption_line.h"
#include "title/hud/context_action.h"
#include "title/hud/hud_count.h"
#include "title/hud/inventory_counters.h"
#include "title/hud/inventory_hud.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/frontend_page.h"
#include "title/menus/opening_sequence.h"
#include "title/menus/saved_games_page.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_0001DF80, saved_games_page_input);
void saved_games_page_input() {
    const Ptr<InputDevice> pad = *frontend_pad;
    if (!pad || !pad->controls) {
        return saved_games_page_input_unhooked();
    }
    // The page looks at how far the confirm button is pressed: one long press would answer several questions. The next
    // frame must see again that it is held.
    InputControl& confirm = pad->controls[*confirm_control];
    const f32 pressure = std::exchange(confirm.value, confirm.press);
    saved_games_page_input_unhooked();
    confirm.value = pressure;
}

/// The speaker waits behind a menu, but the clock of his subtitle does not.
GUEST_FUNCTION(sub_00050FC0, speech_pause);
void speech_pause(bool paused) {
    speech_pause_unhooked(paused);
    if (!paused) {
        caption_line_resume();
    }
}

/// The game leaves this time to chance.
GUEST_FUNCTION(sub_00151250, action_hud_load);
void action_hud_load() {
    action_hud_load_unhooked();
    *action_45_time = 0;
}

namespace {

/// A number that the game's display changes by the same step in each picture. It goes on by the time that the picture
/// lasts, but not beyond its end.
class PacedNumber {
  public:
    PacedNumber(Ptr<f32> number, f64 step, f64 end) : number_(number), step_(step), end_(end), before_(*number) {}
    ~PacedNumber() {
        const f64 now = *number_, change = now - before_;
        if (std::abs(std::abs(change) - step_) < step_ / 100) {
            const f64 paced = before_ + change * effect_frame_steps();
            *number_ = static_cast<f32>(change > 0 ? std::min(paced, std::max(now, end_))
                                                   : std::max(paced, std::min(now, end_)));
        }
    }
    PacedNumber(const PacedNumber&) = delete;
    PacedNumber& operator=(const PacedNumber&) = delete;

  private:
    Ptr<f32> number_;
    f64 step_, end_, before_;
};

}  // namespace

/// Whether the hero was offered this where he stands.
static bool belongs_to_place(ContextAction action) {
    switch (action) {
        case ContextAction::push:
        case ContextAction::search:
        case ContextAction::ride:
        case ContextAction::carry:
        case ContextAction::door:
        case ContextAction::reward:
        case ContextAction::dodge:
            return true;
        case ContextAction::slide:
            return !*context_action_is_locked;
        default:
            return false;
    }
}

/// What the action button does. The game goes on naming what it did before he was caught, looked around or aimed, and
/// of several things the last one that was found.
static ContextAction present_action(const HeroController& hero) {
    const ContextAction named = *context_action;
    const bool belongs_to_carrying = named == ContextAction::throw_carried || named == ContextAction::set_down ||
                                     named == ContextAction::put_into_socket;
    if (hero.state == HeroState::caught && belongs_to_carrying) {
        return ContextAction::none;
    }
    if (!belongs_to_place(named)) {
        return named;  // others may offer a caught hero a way to free himself
    }
    if (*camera_mode == CameraMode::look_around) {
        return ContextAction::none;
    }
    switch (hero.state) {
        case HeroState::start_aiming:
        case HeroState::aiming:
        case HeroState::start_releasing_spell:
        case HeroState::releasing_spell:
            return ContextAction::dodge;
        case HeroState::start_dodging:
        case HeroState::dodging:
        case HeroState::caught:
            return ContextAction::none;
        default:
            break;
    }
    const bool is_found_last =
        named == ContextAction::ride || named == ContextAction::search || named == ContextAction::reward;
    return is_found_last && hero.push_offer.is_found ? ContextAction::push : named;
}

/// Only the picture names another action: scripts ask for the one that the game offers. The game begins to fade in the
/// caption whenever that changes, so that it would hardly be seen where the hero can do two things.
GUEST_FUNCTION(sub_00150110, action_hud_draw);
void action_hud_draw() {
    static struct {
        ContextAction action;
        f32 fade;
    } shown;
    const ContextAction offered = *context_action;
    const auto hero = hero_controller_get();
    const ContextAction present = hero ? present_action(*hero) : offered;
    if (present != shown.action) {
        context_action_change(present);
    } else {
        *context_action = present;
        *context_action_fade = shown.fade;
    }
    {
        const PacedNumber fade(context_action_fade, context_action_fade_step, 1);
        const PacedNumber animation(action_45_time, action_45_step, action_45_end);
        action_hud_draw_unhooked();
    }
    shown = {*context_action, *context_action_fade};
    *context_action = offered;
}

// Which of these two counts the time down, only the game knows.

/// The numbers on the screen follow the counters by one in each picture: some pictures of a fast screen must not count.
GUEST_FUNCTION(sub_00029740, inventory_hud_draw_strip);
void inventory_hud_draw_strip() {
    const PacedNumber rest(counter_change_time, hud_count_step, 0);
    std::array<s32, 4> before;
    std::ranges::copy(shown_counters, before.begin());
    inventory_hud_draw_strip_unhooked();
    if (effect_whole_frame_steps() == 0) {
        std::ranges::copy(before, shown_counters.begin());
    }
}

GUEST_FUNCTION(sub_000299F0, inventory_hud_draw_page);
void inventory_hud_draw_page() {
    const PacedNumber rest(counter_change_time, hud_count_step, 0);
    inventory_hud_draw_page_unhooked();
}

/// In some languages no state follows the movie.
GUEST_FUNCTION(sub_00151840, opening_sequence_update_movie);
void opening_sequence_update_movie() {
    opening_sequence_update_movie_unhooked();
    if (*requested_level == *current_level) {
        *requested_level = Level::frontend;
    }
}

}  // namespace title
