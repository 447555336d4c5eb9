// Opens menus and notices over play and returns to it. The game's own image knows best what stands still meanwhile;
// this is for titles whose image has no such code.
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/hurt/knock_down.h"
#include "title/level_files/level_object_loader.h"
#include "title/menus/pause_menu.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/sound/music_track.h"
#include "title/sound/object_sound.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"

namespace title {

namespace {

void pause_model(Ptr<NamedObject> object, bool pause) {
    if (object && object->models.last_played) {
        multi_part_model_pause(object->models.last_played, pause);
    }
}

/// Lets everything that moves or sounds in the level stand still, or go on.
void pause_level(bool pause, bool with_music) {
    speech_pause(pause);
    if (with_music) {
        music_track_pause_all(pause);
    }
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        pause_model(object, pause);
        if (object && object->kind == NamedObject::sound) {
            object_sound_pause(object.as<ObjectSound>(), pause);
        }
    }
    pause_model(*hero_actor, pause);
}

constexpr Ptr<GameState> last_game_state{0x356514};  // before the last change

/// One screen may open another, as the pause menu does for saving: all of them lead back to play.
void set(GameState state) {
    if (*knock_down_state != KnockDownState::none) {
        return;
    }
    if (!game_state_covers_play(*game_state)) {
        *last_game_state = *game_state;
    }
    *game_state = state;
    if (state == GameState::paused && !*pause_menu_is_blocked) {
        pause_menu_open();
    }
    if (game_state_covers_play(state)) {
        pause_level(true, state != GameState::quest_notice);
    }
}

void set_variant(GameState state) {
    set(state);
}

void restore() {
    if (game_state_covers_play(*game_state)) {
        pause_level(false, true);
    }
    *game_state = *last_game_state;
    pause_menu_drop_pictures();
}

}  // namespace

GUEST_SUBSTITUTE(sub_00141060, set);
GUEST_SUBSTITUTE(sub_00141120, set_variant);
GUEST_SUBSTITUTE(sub_00141450, restore);

}  // namespace title
