// Through this memory a debugging tool, another program of the same user, watches the game and gives it commands.
//
// The tool opens /dev/shm/vexa_trainer.UID, UID being the number of the user, and waits for magic and version. A
// command is a number that the tool changes, after it has written what belongs to the command. It is carried out once,
// in the hero's next frame; how it went shows in what the game writes here.
#pragma once

#include <atomic>
#include <cstddef>

#include "app/pad_state.h"
#include "guest/guest.h"
#include "title/progress/save_record.h"

namespace extras {

using TrainerCommand = std::atomic<u32>;

struct TrainerBlock {
    static constexpr u32 ready = 0x52545856;  // "VXTR"
    static constexpr u32 current_version = 5;

    // Written by the game.
    std::atomic<u32> magic;  // ready, once the rest is filled in
    u32 version;
    u32 process;
    u32 unknown_12;
    u64 guest_memory;  // where guest address 0 lies in the process
    u32 hero_updates;  // counts the hero's frames
    u32 hero;          // guest address of his ActorRecord
    Vec3 hero_position;
    f32 health, maximum_health;
    u8 spell_buttons[3];
    u8 is_flying;
    s16 card_count;  // different ones
    s16 bean_count, bean_capacity;
    s16 given_card_count;  // by commands
    u8 can_undo;
    u8 unknown_65[3];

    // Written by the tool.
    u32 noclip;        // not 0: the pad moves the hero through the air and through walls
    f32 noclip_speed;  // units a second; 0: 600
    u32 god;           // not 0: his health stays full
    TrainerCommand put_spells;
    u8 spells[3];  // for the three buttons
    u8 unknown_87;
    TrainerCommand teleport;
    Vec3 teleport_position;
    TrainerCommand give_cards;  // those that he lacks
    TrainerCommand add_health_bar;
    TrainerCommand add_all_health_bars;
    TrainerCommand fill_beans;
    TrainerCommand give_big_bag;
    TrainerCommand take_back_cards;  // those that give_cards gave
    TrainerCommand remove_cards;
    TrainerCommand remove_health_bar;
    TrainerCommand set_beans;
    s16 beans;
    u8 unknown_142[2];
    TrainerCommand give_small_bag;
    TrainerCommand undo;  // everything from put_spells on
    std::atomic<u32> report_request;
    std::atomic<u32> report_done;  // by the game: the last report_request that it has answered
    char report_folder[260];
    u32 insta_kill;  // not 0: creatures die at the first hit

    u32 level;  // by the game
    TrainerCommand warp;
    u32 warp_level;

    // The player's progress, kept by the game on entering a level and on request, and given back by the tool.
    std::atomic<u32> snapshot_count;  // by the game, like the level
    u32 snapshot_level;
    TrainerCommand take_snapshot;
    title::SaveRecord snapshot;
    TrainerCommand restore;
    u32 restore_level;  // where to go then; a number that is no level: nowhere
    title::SaveRecord restored;

    // Buttons and sticks that the tool adds to the first pad.
    TrainerCommand press;
    u32 press_duration;   // ms
    u16 pressed_buttons;  // as in app::PadState
    u8 unknown_38810[2];
    u8 pressed_analog[8];
    app::PadStick left, right;  // centred: the player's own
    u8 unknown_38828[4];
};
static_assert(offsetof(TrainerBlock, noclip) == 68 && offsetof(TrainerBlock, report_folder) == 160 &&
              offsetof(TrainerBlock, snapshot) == 448 && offsetof(TrainerBlock, restore) == 19620 &&
              offsetof(TrainerBlock, press) == 38800 && sizeof(TrainerBlock) == 38832);

/// Null before trainer_start.
inline TrainerBlock* trainer_block = nullptr;

/// Makes a block ready for the tool. Commands that were carried out before count no more.
void trainer_use(TrainerBlock& block);

/// Whether the tool has given the command since the last call.
bool trainer_asks(const TrainerCommand& command);

/// Lets the tool reach the game. When memory cannot be shared, the game's own uses of the trainer still work.
void trainer_start();

}  // namespace extras
