// The line that is spoken: it waits for its files, sounds from where the player listens, and moves the speaker's lips.
#include "title/sound/speech.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/value_table.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/script/property_value.h"
#include "title/script/value_reading.h"
#include "title/sound/sound_emitter.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"

namespace title {

// Runs one spoken line at a time as a state machine in shared globals. A new line closes the one
// before it, looks for lip movements and a voice file and waits in the loading state. Repeated
// updates start it when its files are there and close it when the voice, or without one the lips,
// has ended or a fade has reached zero. In the paused states an update does nothing. Closing
// releases what the line held, restores the speaker's face and returns to silence.
constexpr Ptr<Ptr<TypedInstance>> speech_animation{held<0x331634>};  // lip-sync of the current line, null without one

static Ptr<AnimPlayRecord> lips() {
    return speech_animation->as<AnimPlayRecord>();
}

constexpr Ptr<Ptr<ActorRecord>> speaking_actor{held<0x3315E4>};     // null: nobody moves the lips
constexpr Ptr<s32> speech_reserved_word{0x33156C};                  // -1 after the reset, nobody reads it
constexpr Ptr<u32> speech_reserved_handle{0x331778};                // always 0
constexpr Ptr<Ptr<TypedObject>> speech_animations{held<0x331628>};  // owner of the lip-sync animation

GUEST_FUNCTION(sub_00050F30, speech_load);
// Overwrites the handles without releasing them, so no line may be active at this point.
void speech_load() {
    *speech_sound = nullptr;
    *speech_emitter = nullptr;
    *speech_state = SpeechState::silent;
    *speaking_actor = nullptr;
    *speech_stream = nullptr;
    *speech_fourth_handle = 0;
    *speech_animation = nullptr;
    *speech_reserved_word = -1;
    *speech_reserved_handle = 0;
    *speech_animations = value_player_create();
    button_icons_load();
}

GUEST_FUNCTION(sub_00050F90, speech_release);
void speech_release() {
    // The line closes first, because its lip animation is a member of the object destroyed below.
    if (speech_is_active()) {
        speech_close();
    }
    if (*speech_animations) {
        typed_object_destroy_with_members(*speech_animations);
        *speech_animations = nullptr;
    }
    button_icons_release();
}

GUEST_FUNCTION(sub_00050C80, speech_is_active);
bool speech_is_active() {
    return *speech_state != SpeechState::silent;
}

bool speech_is_paused() {
    return *speech_state == SpeechState::paused || *speech_state == SpeechState::paused_while_loading;
}

namespace {

void forget_sound() {
    resource_release(*speech_sound);
    *speech_sound = nullptr;
}

/// Whether all files of the line are there. It goes on without a voice that cannot be read.
bool is_loaded() {
    if (*speech_sound) {
        if ((*speech_sound)->state != ResourceRecord::loaded) {
            return false;
        }
        // A record that is loaded but has no data could not be read. Dropping it here keeps start
        // from making an emitter for it, and lips or a stream can still carry the line.
        if (!(*speech_sound)->data) {
            forget_sound();
        }
    }
    const bool stream_is_opening =
        *speech_stream && sound_stream_get_status(*speech_stream) == SoundStreamStatus::opening;
    return !stream_is_opening &&
           (!*speech_animation || pose_animation_is_loaded(speech_animation->as<PoseAnimation>()));
}

/// Lets the voice sound where the player listens.
void start_voice() {
    constexpr Number full_distance{0x1FABB8, 100}, silent_distance{0x1FBE6C, 10000};
    const Ptr<SoundEmitterObject> emitter = sound_emitter_create(Text{0x2037F4, "speech"});
    *speech_emitter = emitter;
    if (!emitter) {
        return;
    }
    sound_emitter_set_group(emitter, *speech_sounds);
    scene_frame_place(emitter, identity);
    // The emitter gets the sound by the name that take_voice stored, so that name must not change
    // between the two.
    sound_emitter_attach(emitter, 0,
                         {speech_sound_name, 1, static_cast<f32>(full_distance), static_cast<f32>(silent_distance)});
    sound_emitter_set_volume(emitter, 1);
    // Attached to the camera with an identity placement, the emitter moves along with it, so the
    // voice does not fade as the player walks.
    scene_frame_attach_as_local(view_camera->as<SceneFrame>(), emitter, SceneLink::is_visitor);
    sound_emitter_start(emitter, false);
}

void start() {
    if (*speech_sound) {
        start_voice();
    }
    if (*speech_stream) {
        sound_stream_play(*speech_stream);
    }
    if (*speech_animation && *speaking_actor) {
        constexpr f32 frames_per_second = 30;
        anim_play_record_start(lips(), PlayMode::once, 0, last_animation_frame, frames_per_second, 0);
    }
    *speech_state = SpeechState::speaking;
}

bool has_ended() {
    constexpr u32 playing = 2;
    // The stream decides if there is one, then the emitter, then the lips, so lips that run longer
    // than the voice are cut off. With none of the three, as when an unreadable voice was dropped,
    // the line ends at the next update.
    if (*speech_stream) {
        return sound_stream_get_status(*speech_stream) == SoundStreamStatus::ended;
    }
    if (*speech_emitter) {
        return sound_emitter_get_status(*speech_emitter) != playing;
    }
    return !*speech_animation || anim_play_record_running(lips()) == PlayMode::stopped;
}

void fade() {
    constexpr Number step{0x1FABBC, 0.05};
    *speech_volume = static_cast<f32>(*speech_volume - step * effect_frame_steps());
    if (!(*speech_volume > 0)) {
        speech_close();
    } else if (*speech_stream) {
        sound_stream_set_volume(*speech_stream, *speech_volume);
    } else {
        sound_emitter_set_volume(*speech_emitter, *speech_volume);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00050C90, speech_update);
void speech_update() {
    // Files are asked about only in the loading state, so a line paused while loading does not
    // start until it is resumed.
    if (*speech_state == SpeechState::loading && is_loaded()) {
        start();
    } else if (*speech_state == SpeechState::speaking) {
        if (has_ended()) {
            speech_close();
        } else if (*speech_is_fading && (*speech_stream || *speech_emitter)) {
            fade();
        }
    }
}

GUEST_FUNCTION(sub_0004F5F0, speech_fade_out);
// Just records the request; speech_update lowers the volume once the line is speaking. A fade
// asked for during loading thus begins after the start.
void speech_fade_out() {
    *speech_is_fading = true;
    *speech_volume = 1;
}

void speech_pause_unhooked(bool paused) {
    switch (*speech_state) {
        case SpeechState::loading:
        case SpeechState::paused_while_loading:
            *speech_state = paused ? SpeechState::paused_while_loading : SpeechState::loading;
            return;
        case SpeechState::speaking:
        case SpeechState::paused:
            break;
        default:
            return;
    }
    // True when the line already is as wanted, so a repeated pause or resume does not reach the
    // animation and sounds again.
    if (paused == (*speech_state == SpeechState::paused)) {
        return;
    }
    if (*speech_animation) {
        anim_play_record_pause(lips(), paused);
    }
    if (*speech_emitter) {
        sound_emitter_pause(*speech_emitter, paused);
    }
    if (*speech_stream) {
        sound_stream_pause(*speech_stream, paused);
    }
    *speech_state = paused ? SpeechState::paused : SpeechState::speaking;
}

GUEST_FUNCTION(sub_0004F610, speech_close);
void speech_close() {
    *speech_is_fading = false;
    if (*speech_animation) {
        typed_instance_destroy(*speech_animation);
        *speech_animation = nullptr;
    }
    if (*speaking_actor) {
        // Null weights put back what the face frames had before. This needs the speaker's frame,
        // so the actor is cleared afterwards.
        speech_set_face((*speaking_actor)->frame, nullptr, 0);
        *speaking_actor = nullptr;
    }
    if (*speech_sound) {
        forget_sound();
    }
    if (*speech_stream) {
        sound_stream_release(*speech_stream);
        *speech_stream = nullptr;
    }
    if (*speech_emitter) {
        scene_frame_destroy(*speech_emitter);
        *speech_emitter = nullptr;
    }
    *speech_state = SpeechState::silent;
}

/// What the face frames of the speaker had before the line.
constexpr Array<Ptr<TypedObject>, 20> saved_face_weights{held<0x3316A0>};

GUEST_FUNCTION(sub_0004F550, speech_set_face);
// Walks the frame tree depth first and numbers the face frames on the way, returning the next free
// number. Restoring relies on meeting the same frames in the same order, so the tree must not
// change while the line is spoken. Two calls with weights and no restore between them would save
// the speech weights as the originals.
u32 speech_set_face(Ptr<SceneFrame> frame, Ptr<TypedObject> weights, u32 index) {
    constexpr Text face_frame_name{0x203740, "face"};  // frames of the speaker that get the lip-sync animation
    if (!frame) {
        return index;
    }
    // There is room to save 20 weights, so a further face frame is left as it is, both when
    // setting and when restoring.
    if (frame->type == *model_node_type && index < u32{saved_face_weights.size()} &&
        text_equals(frame->name, face_frame_name)) {
        const auto face = frame.as<ModelInstance>();
        if (weights) {
            saved_face_weights[index] = face->morph_weights;
        }
        model_instance_set_morph_weights(face, weights ? weights : saved_face_weights[index]);
        ++index;
    }
    scene_frame_for_each_child(frame, SceneLink::is_visitor,
                               [&](Ptr<SceneFrame> child) { index = speech_set_face(child, weights, index); });
    return index;
}

// ---- Finding the files of a line ----

namespace {

/// A path of these parts, or an empty text when the title has no room for it.
std::string join(std::initializer_list<Ptr<char>> parts, std::size_t limit) {
    std::string path;
    for (const Ptr<char> part : parts) {
        path += part ? part.get() : "";
    }
    // The limit counts the closing zero: with 64, a path of 63 characters passes and one of 64
    // becomes empty.
    return path.size() < limit ? path : "";
}

constexpr std::size_t path_limit = 256;

bool exists(const std::string& path) {
    return !path.empty() && file_path_exists(GuestText(path));
}

/// Takes the lip movements for this line, if the speaker has a voice name and a file with them.
void take_lips(Ptr<ActorRecord> speaker, Ptr<char> key) {
    const Ptr<PropertyValue> property = speaker ? named_object_get_property(speaker, model_property) : nullptr;
    if (!property) {
        return;
    }
    const Ptr<char> voice = value_text(*property);
    // The voice name serves twice, as the folder and as the start of the file name: voice a with
    // key 7 gives folder a and file a7 plus the ending.
    const std::string path = join({model_folder, voice, folder_separator, voice, key, value_table_ending}, path_limit);
    if (exists(path)) {
        *speech_animation = value_player_add_member(*speech_animations, GuestText(path), true).as<TypedInstance>();
        *speaking_actor = speaker;
        speech_set_face(speaker->frame, *speech_animations, 0);
    }
}

/// Which of the ten voices speaks each language is written in the game's own code.
Ptr<char> voice_language() {
    constexpr Ptr<char> names[] = {Text{0x203768, "lan1"}, Text{0x203774, "lan2"}, Text{0x203780, "lan3"},
                                   Text{0x20378C, "lan4"}, Text{0x203794, "lan5"}, Text{0x2037A0, "lan6"},
                                   Text{0x2037AC, "lan7"}, Text{0x2037B4, "lan8"}, Text{0x2037BC, "lan9"},
                                   Text{0x2037C8, "lan10"}};
    // Values past the end use the last entry, so a language of 12 gives index 9.
    return names[std::min<u32>(*game_language, std::size(names) - 1)];
}

void take_voice(Ptr<char> key, bool on_thread) {
    constexpr Text speech_folder{0x203758, "speech\\"};
    constexpr std::size_t name_limit = 64, code_size = 3;
    const Ptr<char> language = voice_language();
    const GuestText code(std::string_view(language.get()).substr(0, code_size));
    const std::string name = join({speech_folder, language, code, key, Text{0x203750, ".snd"}}, name_limit);
    // A name that is too long arrives here empty, so at most 63 characters and a zero are copied,
    // and no voice is taken.
    std::strcpy(speech_sound_name.get(), name.c_str());
    // Either file is enough, but the .snd name is acquired in both cases. The .disc path leaves
    // out the three-letter code.
    const bool is_there =
        !name.empty() &&
        (exists(join({speech_folder, language, key, Text{0x203748, ".disc"}}, path_limit)) || exists(name));
    *speech_sound = is_there ? resource_acquire(speech_sound_name, on_thread) : nullptr;
}

void begin_line() {
    // Closing releases the handles that the take functions are about to overwrite.
    if (speech_is_active()) {
        speech_close();
    }
    *speech_is_fading = false;  // somebody may have been silenced who had finished
    ++*speech_count;
}

void wait_for_files() {
    resource_queue_set_priority(0);
    // With nothing to wait for, the state stays silent and the line is over at once, though
    // speech_count has gone up.
    if (*speech_animation || *speech_sound || *speech_stream || *speech_fourth_handle) {
        *speech_state = SpeechState::loading;
    }
}

void speak(Ptr<ActorRecord> speaker, Ptr<char> key) {
    begin_line();
    take_lips(speaker, key);
    take_voice(key, true);
    wait_for_files();
}

void speak_without_speaker(Ptr<char>, Ptr<char> key) {
    begin_line();
    // No lips are taken here, so the first argument goes unused.
    take_voice(key, false);
    wait_for_files();
}

}  // namespace
GUEST_SUBSTITUTE(sub_0004F6B0, speak);
GUEST_SUBSTITUTE(sub_0004FB10, speak_without_speaker);

}  // namespace title
