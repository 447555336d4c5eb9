// Runs before each frame of the hero.
#include "ap/game_side.h"

#include <cstdio>

#include "ap/bridge.h"
#include "ap/check_keys.h"
#include "ap/delivery.h"
#include "ap/milestones.h"
#include "ap/object_watch.h"
#include "ap/script_checks.h"
#include "ap/travel.h"
#include "app/input_clock.h"
#include "extras/level_start.h"
#include "extras/multiworld_calls.h"
#include "extras/traces/state_log.h"
#include "extras/trainer/creature_watch.h"
#include "extras/trainer/travel.h"
#include "title/actors/actor_record.h"
#include "title/game/top_level_state.h"
#include "title/hero/controller.h"
#include "title/menus/frontend_state.h"
#include "title/script/commands/script_level_flow.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace ap {

using namespace std::chrono_literals;
using namespace title;

static TutorialChoice tutorial;  // in the present game

void report_cast(const HeroController& hero) {
    const u32 spell = hero.state == HeroState::unlocking        ? Spell::unlock
                      : hero.cast_phase == CastPhase::releasing ? hero.spell
                                                                : Spell::none;
    if (spell != Spell::none) {
        report_check(check_key("spell", spell, "first_cast"));
    }
}

static void run_frame() {
    static extras::LevelStart level_start;
    static Milestones milestones;

    connect();
    travel_depart();
    tutorial.update();
    const bool level_has_begun = level_start.has_come();
    if (const Ptr<HeroController> hero = hero_controller_get()) {
        report_cast(*hero);
    }
    if (app::multiworld_is_active()) {
        deliver_items();
        milestones.update(level_has_begun);
    }
}

/// Looks at what the hero has collected and whom he has defeated. That may have ended the level: he has no further
/// frame in it then.
static void end_frame_of_play() {
    extras::report_defeated_creatures();
    const Ptr<ActorRecord> hero = *hero_actor;
    if (hero && hero->frame && app::multiworld_is_enabled()) {
        watch_objects(hero->frame->world().translation());
    }
}

void TutorialChoice::update() {
    constexpr auto patience = 8s;  // for the server, which knows what the player has chosen
    if (is_made_ || *current_level < Level::day_0) {
        return;
    }
    if (*current_level != Level::day_0) {
        is_made_ = true;
        return;
    }
    const std::chrono::nanoseconds now = app::input_time();
    begin_ = begin_.value_or(now);
    if (!app::multiworld_is_active() && now - *begin_ < patience) {
        return;
    }
    const bool is_skipped = tutorial_is_skipped();
    if (!is_skipped || *game_was_resumed) {
        std::fprintf(stderr, "[AP] tutorial kept (option %d, saved-game flag %u)\n", is_skipped,
                     bool{*game_was_resumed});
        is_made_ = true;
    } else if (!*cutscene_is_starting) {
        std::fputs("[AP] tutorial skipped: Day 1\n", stderr);
        is_made_ = true;
        extras::travel_to(Level::day_1, "");
    }
}

}  // namespace ap

namespace title {

/// What the player has found is on its way to the disk before the next frame, also while a notice or a menu holds the
/// hero.
GUEST_FUNCTION(sub_00149500, top_level_state_step);
void top_level_state_step() {
    extras::log_state();
    const bool was_playing = *game_state == GameState::playing;
    top_level_state_step_unhooked();
    extras::LevelStart::look();
    if (was_playing) {
        ap::end_frame_of_play();
    }
    if (*current_level <= Level::frontend) {  // a level that begins anew passes a state behind that
        ap::travel_forget();
        ap::tutorial = {};
    }
    ap::end_frame();
}

}  // namespace title

void ap::listen_to_game() {
    using namespace ap;
    app::read_travel_entry = travel_entry;
    app::player_can_travel = [] { return extras::is_playable(*current_level); };
    if (!app::multiworld_is_enabled()) {
        return;
    }
    app::request_travel = travel_request;
    extras::multiworld_frame = run_frame;
    extras::multiworld_script_command = look_at_script;
    extras::multiworld_creature_defeated = report_defeated;
    extras::multiworld_pad = [](app::PadState& pad) {
        static TravelChord chord;
        chord.update(pad);
    };
}
