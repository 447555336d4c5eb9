// Runs commands and test scripts before the hero's own frame, and shows the tool what has become of him.
#include "extras/trainer/hero_frame.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <utility>

#include "app/pad_state.h"
#include "extras/level_start.h"
#include "extras/multiworld_calls.h"
#include "extras/trainer/autoplay.h"
#include "extras/trainer/cheats.h"
#include "extras/trainer/creature_watch.h"
#include "extras/trainer/trainer_block.h"
#include "extras/trainer/travel.h"
#include "hle/d3d8/graphics_records.h"
#include "hle/input/xinput_calls.h"
#include "title/actors/actor_record.h"
#include "title/hero/update.h"
#include "title/input/active_pad.h"
#include "title/levels/level_record.h"
#include "title/menus/frontend_state.h"
#include "title/menus/pause_menu.h"
#include "title/progress/save_record.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace extras {
namespace {

using namespace title;

bool level_is_outdated = false;  // the player's progress has been given back since it began

void take_snapshot(TrainerBlock& block) {
    block.snapshot = *saved_game;
    block.snapshot_level = *current_level;
    ++block.snapshot_count;
}

void follow_level(TrainerBlock& block) {
    static LevelStart level_start;
    const Level level = *current_level;
    if (level_start.has_come()) {
        level_is_outdated = false;
        if (is_playable(level)) {
            take_snapshot(block);
            travel_enter_level();
        }
    }
    block.level = level;
}

void run_progress_commands(TrainerBlock& block) {
    if (trainer_asks(block.take_snapshot)) {
        level_record_store_current();  // the progress knows the level only as it began
        take_snapshot(block);
    }
    if (trainer_asks(block.restore)) {
        std::fputs("[TRAINER] checkpoint restored\n", stderr);
        progress_restore(block.restored, block.restore_level);
    } else if (trainer_asks(block.warp)) {
        load_level_via_hub(block.warp_level);
    }
}

/// How far a stick is pushed, from -1 to 1.
f32 deflection(s16 axis) {
    constexpr f32 dead_zone = 0.24f;
    const f32 value = static_cast<f32>(axis) / 32767;
    return std::abs(value) < dead_zone ? 0 : (value - std::copysign(dead_zone, value)) / (1 - dead_zone);
}

/// A direction on the ground, from the view matrix.
Vec3 ground_direction(f32 x, f32 z) {
    const f32 length = std::hypot(x, z);
    return length > 0.0001f ? Vec3{x / length, 0, z / length} : Vec3{x, 0, z};
}

/// Lets the left stick move the hero as the camera looks, and the triggers up and down.
void fly(Ptr<SceneFrame> frame, const TrainerBlock& block) {
    constexpr f32 usual_speed = 600, boost = 4;
    constexpr u8 boost_threshold = 64;
    const app::PadState pad = hle::xinput_last_state();
    const f32 x = deflection(pad.left.x), y = deflection(pad.left.y);
    const f32 up = static_cast<f32>(pad.analog[app::PadRightTrigger] - pad.analog[app::PadLeftTrigger]) / 255;
    if (x == 0 && y == 0 && up == 0) {
        return;
    }
    const Mat4& view = hle::d3d_transforms[hle::transform_view];
    const Vec3 right = ground_direction(view.rows[0].x, view.rows[2].x);
    const Vec3 forward = ground_direction(view.rows[0].z, view.rows[2].z);

    const f32 frame_time = static_cast<f32>(*frame_duration);
    const f32 time = frame_time > 0 && frame_time < 0.25f ? frame_time : 1.0f / 60;
    const f32 speed = (block.noclip_speed > 0 ? block.noclip_speed : usual_speed) *
                      (pad.analog[app::PadA] > boost_threshold ? boost : 1);
    const Vec3 way = right * x + forward * y + Vec3{0, up, 0};
    scene_frame_place_at(frame, scene_frame_world(frame).translation() + way * (time * speed));
}

void publish(Ptr<ActorRecord> hero, Ptr<SceneFrame> frame, bool is_flying, TrainerBlock& block) {
    const ProgressBlock& progress = *player_progress;
    block.is_flying = is_flying;
    block.hero = hero.address;
    if (frame) {
        block.hero_position = scene_frame_world(frame).translation();
    }
    block.health = progress.health;
    block.maximum_health = progress.maximum_health;
    std::ranges::copy(progress.spell_buttons, block.spell_buttons);
    const auto missing = std::ranges::count(progress.card_counts, 0);
    block.card_count = static_cast<s16>(std::ssize(progress.card_counts) - missing);
    block.given_card_count = given_card_count();
    block.can_undo = cheats_can_be_undone();
    block.bean_count = progress.bean_count;
    block.bean_capacity = progress.bean_capacity;
    ++block.hero_updates;
}

void run_frame(Ptr<ActorRecord> hero, TrainerBlock& block) {
    static Ptr<ActorRecord> known_hero;
    const Ptr<SceneFrame> frame = hero->frame;
    if (std::exchange(known_hero, hero) != hero) {
        std::fprintf(stderr, "[TRAINER] Corvel's update: entity %08X object %08X\n", hero.address, frame.address);
    }
    travel_begin_frame();
    follow_level(block);
    run_progress_commands(block);
    if (block.insta_kill) {
        kill_hit_creatures();
    }
    travel_arrive();
    autoplay_run();
    if (block.god && player_progress->maximum_health > 0) {
        set_health(player_progress->maximum_health);
    }
    cheats_run();
    if (trainer_asks(block.teleport) && frame) {
        scene_frame_place_at(frame, block.teleport_position);
    }
    const bool is_flying = block.noclip && frame;
    if (is_flying) {
        fly(frame, block);
    } else {
        hero_update_unhooked(hero);
    }
    publish(hero, frame, is_flying, block);
}

}  // namespace

void progress_restore(const SaveRecord& progress, u32 level) {
    *saved_game = progress;
    set_health(player_progress->health);
    level_is_outdated |= load_level_via_hub(level);
}

}  // namespace extras

namespace title {

GUEST_FUNCTION(sub_00095370, hero_update);
void hero_update(Ptr<ActorRecord> hero) {
    const bool is_hero = hero && hero == *hero_actor;
    const f32 held_action = *icon_pause_time > 0 ? pad_control(action_control).value : 0;
    if (is_hero) {
        extras::multiworld_frame();
    }
    if (is_hero && extras::trainer_block) {
        extras::run_frame(hero, *extras::trainer_block);
    } else {
        hero_update_unhooked(hero);
    }
    // For a moment after a menu has closed, the game lets go of the action button for the hero. All who look before him
    // would see a new press in each tick while it is held: a piece moves on the board, a trader talks.
    if (held_action != 0) {
        pad_control(action_control).value = held_action;
    }
}

/// A level that ends notes in the progress what it is like. Progress that was given back meanwhile knows it as it was.
GUEST_FUNCTION(sub_00024960, level_record_store_current);
void level_record_store_current() {
    if (!extras::level_is_outdated) {
        level_record_store_current_unhooked();
    }
}

/// Another game begins with what its player has, and where he is.
GUEST_FUNCTION(sub_00022CD0, frontend_state_enter);
void frontend_state_enter() {
    extras::cheats_forget();
    extras::travel_cancel();
    frontend_state_enter_unhooked();
}

}  // namespace title
