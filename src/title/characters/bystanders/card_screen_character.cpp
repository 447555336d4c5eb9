// The character with whom the hero exchanges cards.
#include "title/characters/bystanders/card_screen_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/characters/patrols/contact_patrol.h"
#include "title/files/file_path.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Runs a character with whom the hero exchanges cards. On each update he goes through a cycle of
// standing and fidgeting, offers to talk while the hero stands before him, and answers a press of
// the action control with a spoken line. The line either turns the hero down or leads to the
// collectibles screen once it has ended. The idle cycle lives in the character's own block, but
// the offer's name, the watch state and the line time are globals shared by all such characters
// and by the code that speaks the lines.
void play(Ptr<MultiPartModel> model, PlayMode mode) {
    constexpr f32 rate = 24, blend = 0.2f;
    if (model) {
        multi_part_model_play_whole(model, mode, rate, blend);
    }
}

/// Stands for some seconds, fidgets, and stands again.
void idle(Ptr<ActorRecord> character, CardScreenBlock& block) {
    // One pass handles one state, except that wait_start runs on into waiting, so the first frame
    // already counts towards the wait. With a random number of 0.5 the wait lasts 2 + 5 * 0.5 =
    // 4.5 seconds.
    switch (block.idle_state) {
        case CardScreenBlock::wait_start:
            block.wait_time = 0;
            block.wait_length = static_cast<f32>(2 + 5 * random_f32());
            play(block.standing_model, PlayMode::loop);
            block.idle_state = CardScreenBlock::waiting;
            [[fallthrough]];
        case CardScreenBlock::waiting:
            block.wait_time = static_cast<f32>(block.wait_time + *frame_duration);
            if (block.wait_time > block.wait_length) {
                play(block.fidget_models[random_f32() < 0.5 ? 0 : 1], PlayMode::once);
                block.idle_state = CardScreenBlock::fidgeting;
            }
            break;
        case CardScreenBlock::fidgeting:
            // The fidget plays once, so the end of the actor's animation is the sign to begin a
            // new wait with a new random length.
            if (!actor_is_animated(character)) {
                block.idle_state = CardScreenBlock::wait_start;
            }
            break;
        case CardScreenBlock::stopping:
            block.idle_state = CardScreenBlock::stopped;
            break;
        default:
            break;
    }
}

constexpr Ptr<Ptr<char>> card_offer_name{0x33EC80};  // name of the character that offers to exchange cards

/// Offers the hero to talk while he stands before the character, and returns whether he does.
bool offer_talk(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block) {
    // Read before anything is offered, so the greeting comes only in the frame that makes the
    // offer and not in each frame that the hero stays.
    const bool is_offered = context_action_get() == ContextAction::talk;
    const bool meets_hero = card_screen_character_meets_hero(character);
    if (meets_hero) {
        if (!is_offered) {
            *card_offer_name = character->name;
            context_action_offer(ContextAction::talk);
            if (!speech_is_active()) {
                card_screen_line_greet(character, block);
            }
        }
    } else if (is_offered && *card_offer_name == character->name) {
        // Only the character whose name is stored withdraws the offer. Without that test, one who
        // stands far away would cancel the offer of the one whom the hero faces.
        context_action_offer(ContextAction::none);
        *card_line_time = 0;
    }
    return meets_hero;
}

void talk(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block) {
    if (progress_block_has_duplicate_card()) {
        // The state must be set after this call: speaking the line starts the watch, which sets
        // the state to speaking and would overwrite opening_screen.
        card_screen_line_exchange(*hero_actor);
        *card_watch_state = CardWatch::opening_screen;
    } else {
        // Here the state stays at speaking, so the end of the line just clears the caption.
        card_screen_line_refuse(character, block);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000B7B30, card_screen_character_create);
void card_screen_character_create(Ptr<ActorRecord> character) {
    const Ptr<CardScreenBlock> block = heap_new<CardScreenBlock>();
    character->controller = block;
    if (block) {
        const GuestText path = character_model_folder(character);
        const FileFolder folder(path);
        block->fidget_models[0] = multi_part_model_create_for_object(character, Text{0x2072D4, "fidg1"});
        block->fidget_models[1] = multi_part_model_create_for_object(character, Text{0x2072CC, "fidg2"});
        block->standing_model = multi_part_model_create_for_object(character, Text{0x2072C4, "stand"});
        block->has_second_voice = named_object_number(character, voice_property, 0) > 0;
    }
    // Runs even when no block could be allocated. It also sets the shared watch state back to
    // idle.
    card_screen_line_load_texts();
}

GUEST_FUNCTION(sub_000B80C0, card_screen_character_update);
void card_screen_character_update(Ptr<ActorRecord> character) {
    const auto block = character->controller.as<CardScreenBlock>();
    if (!block) {
        return;
    }
    // Comes before the offer, so that a line begun in this frame leaves the time at 0.
    card_screen_line_timer_advance();
    idle(character, *block);
    // Messages are dropped without any reaction; the character does not respond to them.
    if (character->message.is_pending) {
        character->message = {};
    }
    const bool is_meant = offer_talk(character, block);  // and not another one nearby
    // Asked again because offer_talk may just have made or withdrawn the offer. A press during any
    // speech, such as the greeting, is ignored.
    const bool is_offered = context_action_get() == ContextAction::talk;
    if (is_meant && is_offered && !speech_is_active() && pad_control(action_control).press) {
        talk(character, block);
    }
    // Nothing opens while the hero is brought back: his bag would be an album for trading when he looks into it later.
    if (*card_watch_state == CardWatch::opening_screen && !speech_is_active() && !hero_is_brought_back()) {
        // Leaving opening_screen right after this makes the screen open once for each exchange
        // line.
        collectibles_screen_open_card_trade();
        *card_watch_state = CardWatch::speaking;
    }
    // Stays last: after the screen was opened, the state is speaking with nobody talking, so this
    // clears the caption and returns to idle in the same frame.
    card_screen_line_watch_update();
}

GUEST_FUNCTION(sub_000B7FE0, card_screen_character_meets_hero);
bool card_screen_character_meets_hero(Ptr<ActorRecord> character) {
    constexpr Number reach{0x201308, 130};
    const Mat4 &own = scene_frame_world(character->frame), &hero = scene_frame_world((*hero_actor)->frame);
    // A distance of exactly 130 still counts. The dot product is 1 when both look the same way,
    // which fails, and 0 at a right angle or -1 when they look in opposite directions, which pass.
    return !(distance(own.translation(), hero.translation()) > reach) && !(dot(own.axis(2), hero.axis(2)) > 0);
}

GUEST_FUNCTION(sub_000B7E40, card_screen_character_release);
void card_screen_character_release(Ptr<ActorRecord> character) {
    const auto block = character->controller.as<CardScreenBlock>();
    if (!block) {
        return;
    }
    // The body and the models are reached through the block, so they must go before it is freed.
    character_model_release_body(character, block->action);
    for (const Ptr<MultiPartModel> model : {block->fidget_models[0], block->fidget_models[1], block->standing_model}) {
        multi_part_model_release(model);
    }
    heap_free(block);
    // With a null controller, a later update or release returns at once.
    character->controller = nullptr;
}

}  // namespace title
