// An object's sound has an emitter as its frame, and goes with the frame that carries it. One that is frozen with its
// room has a plain frame instead, or none.
#include "title/sound/object_sound.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_emitter.h"
#include "title/sound/sound_voice.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

namespace {

// Gives named objects a sound with several variants, played through an emitter that is placed anew
// in each frame. A sound is created either at once with an emitter and its files, or idle with a
// plain frame, until object_sound_activate demands the files and makes the emitter. Attaching
// starts a random variant if it is ready, and puts a continuous sound in the list of playing ones.
// object_sound_update_all then moves these, starts those whose files have come, and fades them by
// the camera's room. Two flags carry the state: one for files still awaited, one for files that
// are demanded.
constexpr Number fade_step{0x1FABC8, 0.01};  // in a frame of the console

constexpr Text speech_name_begin{0x20E2C0, "talk"};  // four letters with which the names of speech files begin

/// Looks for the sounds of a scope where files of that name are.
class SoundFolder {
  public:
    explicit SoundFolder(Ptr<char> name) {
        constexpr u32 begin_length = 4;
        if (text_compare_start(name, speech_name_begin, begin_length) == 0) {
            object_sound_select_folder(name);
        }
    }

  private:
    // Set up before the constructor's body runs, so the choice of a speech folder comes after it
    // and prevails.
    const FileFolder folder_{sound_folder};
};

std::span<Ptr<ResourceRecord>> variants_of(Ptr<ObjectSound> sound) {
    return {sound->variants, std::min<u32>(sound->variant_count, ObjectSound::variant_limit)};
}

/// The name with the variant's number in place of its %d, which may have a width. Other conversions stay as they are.
std::string name_of_variant(Ptr<ObjectSound> sound, u32 variant) {
    // With "step%02d.wav" and variant 3, begin is 4 and end is 7, where the d stands. The width is
    // 2 and the padding "0", so the result is "step03.wav".
    std::string name = sound->name_format.get();
    const std::size_t begin = name.find('%');
    const std::size_t end = begin == std::string::npos ? begin : name.find_first_not_of("0123456789", begin + 1);
    if (end != std::string::npos && std::strchr("diu", name[end])) {
        constexpr long longest = 20;
        const std::string number = std::to_string(variant);
        const std::size_t width =
            static_cast<std::size_t>(std::clamp(std::strtol(&name[begin + 1], nullptr, 10), 0l, longest));
        // The inner minimum keeps the subtraction from wrapping round when the number is longer
        // than the width, as with 12 in a width of 1.
        const std::string padding(width - std::min(width, number.size()), name[begin + 1] == '0' ? '0' : ' ');
        name.replace(begin, end + 1 - begin, padding + number);
    }
    return name;
}

/// The frame of a sound as an emitter; null when it is none.
Ptr<SoundEmitterObject> emitter_of(Ptr<ObjectSound> sound) {
    // The comparison of types is what keeps the plain frame of an idle sound from being used as an
    // emitter. Callers take null to mean that there is nothing to hear.
    const Ptr<SceneFrame> frame = sound->frame;
    return frame && frame->type == *sound_emitter_node_type ? frame.as<SoundEmitterObject>() : nullptr;
}

constexpr Text object_sound_name{0x20E2C8, "sound"};  // of the emitters

// Overwrites the frame without destroying an old one, which is up to the caller. If no emitter
// could be made, the frame is null.
void make_emitter(Ptr<ObjectSound> sound) {
    const Ptr<SoundEmitterObject> emitter = sound_emitter_create(object_sound_name);
    sound->frame = emitter;
    if (emitter) {
        sound_emitter_set_group(emitter, *effect_sounds);
    }
}

/// Whether the sound may be heard now.
bool is_ready(Ptr<ObjectSound> sound) {
    return !(sound->sound_flags & ObjectSound::waits_for_variants) && !(sound->flags & NamedObject::frozen);
}

// Reads through the NamedObject part of the sound, so that has to be filled in before. It also
// sets all of sound_flags anew, and other flags may only be added afterwards.
void read_properties(Ptr<ObjectSound> sound) {
    constexpr Text alternate_speakers_property{0x20E30C, "echo"};  // not 0: the sound may use the alternative speakers
    const auto number = [&](Ptr<char> name) { return named_object_number(sound, name, 0); };
    sound->sound_flags = number(alternate_speakers_property) != 0 ? ObjectSound::may_use_other_speakers : 0;
    sound->sound.gain = number(volume_property);
    sound->sound.maximum_distance = number(maximum_distance_property);
    sound->sound.minimum_distance = number(minimum_distance_property);
    if (const auto offset = named_object_get_property(sound, point_position_property).as<Vec3>()) {
        sound->offset = *offset;
    }
    sound->name_format = named_object_text(sound, sound_file_property);
    // Without a file name there are no variants, so the functions that check the count do not
    // touch the missing name.
    const f32 count = sound->name_format ? number(variant_count_property) : 0;
    // Clamped before the conversion, as a negative number or one too large for u16 would not
    // convert to a usable count. A value of 2.7 becomes 2.
    sound->variant_count = static_cast<u16>(std::clamp<f32>(count, 0, ObjectSound::variant_limit));
}

void acquire_variants(Ptr<ObjectSound> sound, bool idle) {
    if (sound->variant_count == 0) {
        return;
    }
    const SoundFolder folder(sound->name_format);
    u32 number = 0;
    for (Ptr<ResourceRecord>& variant : variants_of(sound)) {
        // File numbers begin at 1: three variants load the numbers 1, 2 and 3, the same range from
        // which object_sound_start_variant draws.
        const GuestText name(name_of_variant(sound, ++number));
        variant = idle ? resource_acquire_idle(name) : resource_acquire(name);
    }
}

/// Puts the emitter where the object is.
void place(Ptr<ObjectSound> sound, Ptr<SoundEmitterObject> emitter) {
    Mat4 world = identity;
    // Only the position follows the object; the emitter keeps no rotation. Without a carrying
    // frame the offset itself is the place in the world.
    world.translation() =
        sound->attach_frame ? transform(sound->offset, scene_frame_world(sound->attach_frame)) : sound->offset;
    scene_frame_place(emitter, world);
    scene_frame_skip_blend(emitter);
}

void find_room(Ptr<ObjectSound> sound) {
    sound->room = room_find_by_frame(sound->attach_frame);
}

/// Makes the sound louder while it can be heard from the camera's room, else quieter.
void fade(Ptr<ObjectSound> sound, Ptr<SoundEmitterObject> emitter) {
    // Scaled by the steps of the frame, so the fade takes 100 steps from silence to full volume
    // however many pass in one frame. Two steps take 0.99 to 1.01, which is clamped to 1.
    const f64 change = fade_step * effect_frame_steps();
    const f64 level = object_sound_is_camera_linked(sound) ? sound->fade + change : sound->fade - change;
    sound->fade = static_cast<f32>(std::clamp(level, 0.0, 1.0));
    sound_emitter_set_volume(emitter, sound->sound.gain * sound->fade);
}

}  // namespace

GUEST_FUNCTION(sub_0014FAC0, object_sound_create);
Ptr<ObjectSound> object_sound_create(Ptr<NamedObject> source, bool light) {
    const Ptr<ObjectSound> sound = heap_new<ObjectSound>();
    if (!sound) {
        return nullptr;
    }
    // Copies the common part of the source; the kind is then changed in the copy alone.
    static_cast<NamedObject&>(*sound) = *source;
    sound->kind = NamedObject::sound;
    read_properties(sound);
    // Such a sound starts idle: its files are not demanded, and the plain frame holds the
    // emitter's place until object_sound_activate.
    const bool is_idle = light || sound->flags & NamedObject::freezes_with_room;
    acquire_variants(sound, is_idle);
    if (is_idle) {
        const TemporaryMemory temporary;
        sound->frame = scene_frame_create(object_sound_name, *plain_node_type, sizeof(SceneFrame));
    } else {
        // Remembers how the files were acquired, because object_sound_destroy has to release them
        // in the matching way.
        sound->sound_flags |= ObjectSound::demands_variants;
        make_emitter(sound);
    }
    return sound;
}

GUEST_FUNCTION(sub_0014FCB0, object_sound_destroy);
void object_sound_destroy(Ptr<ObjectSound> sound) {
    // Stops the emitter before the files it may be playing are released. Neither the frame nor the
    // record of the sound is freed here.
    object_sound_detach(sound);
    const bool demands = sound->sound_flags & ObjectSound::demands_variants;
    std::ranges::for_each(variants_of(sound), demands ? resource_release : resource_release_idle);
}

GUEST_FUNCTION(sub_0014F570, object_sound_activate);
void object_sound_activate(Ptr<ObjectSound> sound) {
    // Still waiting from an earlier call, so the emitter and the demand exist already.
    if (sound->sound_flags & ObjectSound::waits_for_variants) {
        return;
    }
    if (sound->frame) {
        scene_frame_destroy(sound->frame);
    }
    make_emitter(sound);
    // At most one demand is made for each sound, since object_sound_deactivate drops one. A sound
    // that was created with its files gets a new emitter here but no second demand.
    if (!(sound->sound_flags & ObjectSound::demands_variants)) {
        for (const Ptr<ResourceRecord> variant : variants_of(sound)) {
            resource_demand(variant, *game_state != 0);
        }
    }
    // The wait is set even if the files are there already; the next object_sound_is_waiting finds
    // that out and clears it.
    sound->sound_flags |= ObjectSound::waits_for_variants | ObjectSound::demands_variants;
}

GUEST_FUNCTION(sub_0014F500, object_sound_deactivate);
void object_sound_deactivate(Ptr<ObjectSound> sound) {
    find_room(sound);
    if (sound->frame) {
        scene_frame_destroy(sound->frame);
        // Cleared because emitter_of and object_sound_activate look at this pointer and would
        // otherwise use a destroyed frame.
        sound->frame = nullptr;
    }
    if (sound->sound_flags & ObjectSound::demands_variants) {
        std::ranges::for_each(variants_of(sound), resource_drop_demand);
    }
    sound->sound_flags &= ~(ObjectSound::waits_for_variants | ObjectSound::demands_variants);
}

bool object_sound_is_loading(Ptr<ObjectSound> sound) {
    // Nobody waits for a file that could not be read: it counts as loaded.
    const auto is_loading = [](Ptr<ResourceRecord> variant) {
        return variant && variant->state == ResourceRecord::loading;
    };
    return (sound->sound_flags & ObjectSound::waits_for_variants) &&
           std::ranges::any_of(variants_of(sound), is_loading);
}

GUEST_FUNCTION(sub_0014F690, object_sound_is_waiting);
// More than a question: as soon as no file is loading any more, it clears the flag, and is_ready
// can become true.
bool object_sound_is_waiting(Ptr<ObjectSound> sound) {
    if (object_sound_is_loading(sound)) {
        return true;
    }
    sound->sound_flags &= ~ObjectSound::waits_for_variants;
    return false;
}

GUEST_FUNCTION(sub_0014FD40, object_sound_attach);
void object_sound_attach(Ptr<ObjectSound> sound, bool continuous) {
    if (!sound || sound->kind != NamedObject::sound) {
        return;  // the game calls this without a sound, too
    }
    const ObjectMemory memory;
    // Takes the sound out of the list first, so that attaching it twice does not link its node
    // twice.
    object_sound_detach(sound);
    find_room(sound);
    // Called for its effect: if the files have arrived, it clears the flag that is_ready tests
    // below.
    object_sound_is_waiting(sound);
    const Ptr<SoundEmitterObject> emitter = emitter_of(sound);
    if (emitter) {
        place(sound, emitter);
        if (is_ready(sound)) {
            // Gives 1 or 0: in game state 0 a continuous sound starts silent and is raised by
            // fade, otherwise it starts at full volume.
            sound->fade = *game_state != 0;
            object_sound_start_variant(sound, continuous);
        }
    }
    // Listed even when it could not start yet, because object_sound_update_all starts it once its
    // files have come. A sound that is not continuous and not ready is not made up for later.
    if (continuous) {
        list_node_insert(*playing_object_sounds, sound->sound_node, sound);
    }
}

GUEST_FUNCTION(sub_0014F860, object_sound_detach);
void object_sound_detach(Ptr<ObjectSound> sound) {
    list_node_unlink(sound->sound_node);
    if (const Ptr<SoundEmitterObject> emitter = emitter_of(sound)) {
        sound_emitter_stop(emitter);
    }
}

GUEST_FUNCTION(sub_0014F710, object_sound_start_variant);
void object_sound_start_variant(Ptr<ObjectSound> sound, bool loop) {
    const Ptr<SoundEmitterObject> emitter = emitter_of(sound);
    if (!emitter || sound->variant_count == 0) {
        return;
    }
    // A sound without a known room keeps the mix flag that its emitter has.
    if (sound->room) {
        const bool alternate = sound->sound_flags & ObjectSound::may_use_other_speakers;
        sound_emitter_set_mix_flag(emitter, alternate && sound->room->has_alternate_speakers);
    }
    sound_emitter_release_slot(emitter, 0);
    // The remainder lies between 0 and the count less one, so adding 1 gives a valid file number.
    // The same variant may come twice in a row.
    const GuestText name(name_of_variant(sound, random_u32() % sound->variant_count + 1));
    // Points into the local name, so it is cleared again below, before that text goes out of
    // scope.
    sound->sound.file_name = name;
    {
        const SoundFolder folder(sound->name_format);
        sound_emitter_attach(emitter, 0, sound->sound);
    }
    sound->sound.file_name = nullptr;
    // Only loops fade. The device may mix before this frame has ended.
    sound_emitter_set_volume(emitter, loop ? sound->sound.gain * sound->fade : sound->sound.gain);
    sound_emitter_start(emitter, loop);
}

GUEST_FUNCTION(sub_0014F8B0, object_sound_update_all);
void object_sound_update_all() {
    const ObjectMemory memory;
    for (const Ptr<ObjectSound> sound : records<ObjectSound>(*playing_object_sounds)) {
        const Ptr<SoundEmitterObject> emitter = emitter_of(sound);
        if (!emitter) {
            continue;
        }
        // The room may not have been found when the sound was attached, so it is looked for again
        // until there is one.
        if (!sound->room) {
            find_room(sound);
        }
        if (sound->flags & NamedObject::frozen) {
            continue;
        }
        place(sound, emitter);
        if (sound->sound_flags & ObjectSound::waits_for_variants) {
            // A room wakes all that is in it, also a sound that is off. Its files can come while the others are paused.
            constexpr u8 is_off = NamedObject::switched_off | NamedObject::owner_is_off;
            // The order matters: object_sound_is_waiting clears the flag once the files are there.
            // Were it asked first for a sound that is off or paused, the flag would be gone and
            // the sound would not be started here later.
            if (sound->flags & is_off || game_state_covers_play(*game_state) || object_sound_is_waiting(sound)) {
                continue;
            }
            object_sound_start_variant(sound, true);
        }
        fade(sound, emitter);
    }
    // Comes last, so that the emitters are updated with the places and volumes set in this frame.
    sound_emitter_update_all(*view_camera);
}

GUEST_FUNCTION(sub_0014F640, object_sound_is_camera_linked);
bool object_sound_is_camera_linked(Ptr<ObjectSound> sound) {
    const Ptr<RoomRecord> from = *camera_room;
    // Without a camera room there is nothing to compare with, and every sound counts as audible.
    if (!from) {
        return true;
    }
    for (const RoomNeighbour& neighbour : std::span(from->neighbours, from->neighbour_count)) {
        // Ends the search at the first room of depth 2 or more, which relies on nearer rooms
        // standing before farther ones in the list.
        if (neighbour.depth >= 2) {
            return false;
        }
        if (neighbour.room == sound->room) {
            return true;
        }
    }
    return false;
}

GUEST_FUNCTION(sub_0014F800, object_sound_pause);
void object_sound_pause(Ptr<ObjectSound> sound, bool pause) {
    const Ptr<SoundEmitterObject> emitter = emitter_of(sound);
    // Acts only on a sound in the opposite state, so ending the pause does not start one that had
    // stopped before.
    const u32 from = pause ? SoundVoice::playing : SoundVoice::paused;
    if (emitter && is_ready(sound) && sound_emitter_get_status(emitter) == from) {
        sound_emitter_pause(emitter, pause);
    }
}

GUEST_FUNCTION(sub_0014FAA0, object_sound_is_playing);
bool object_sound_is_playing(Ptr<ObjectSound> sound) {
    const Ptr<SoundEmitterObject> emitter = emitter_of(sound);
    // A paused sound counts as not playing.
    return emitter && sound_emitter_get_status(emitter) == SoundVoice::playing;
}

GUEST_FUNCTION(sub_0014FA80, object_sound_update_manager);
void object_sound_update_manager() {
    const ObjectMemory memory;
    sound_voice_update_all();
}

/// Speech lies in a folder for each language. Which language has which is written in the game's own code.
static void select_folder(Ptr<char> name) {
    // Indexed by the number of the language, so the order must not change.
    constexpr Ptr<char> codes[] = {Text{0x20E2B8, "eng"}, Text{0x1FCD04, "fra"}, Text{0x1FB124, "deu"},
                                   Text{0x1FB11C, "ita"}, Text{0x1FB114, "esp"}, Text{0x1FB10C, "nld"},
                                   Text{0x1FB104, "dan"}, Text{0x1FB0FC, "nor"}, Text{0x1FCCEC, "sve"},
                                   Text{0x1FCCD4, "fin"}};
    constexpr u32 begin_length = 4, code_length = 3;
    constexpr Text speech_folder_format{0x20E2A8, "%s%s\\"};  // takes a speech_folder and its first three letters
    if (text_compare_start(name, speech_name_begin, begin_length) != 0) {
        return file_path_set_prefix(sound_folder);
    }
    // A language number beyond the table takes its last entry: with ten codes, 12 becomes 9.
    const Ptr<char> code = codes[std::min<u32>(game_text_get_language(), std::size(codes) - 1)];
    const GuestText letters(std::string_view(code.get()).substr(0, code_length));
    file_path_set_prefix(GuestText(format_message(speech_folder_format, {code, Ptr<char>(letters)})));
}
GUEST_SUBSTITUTE(sub_0014F3C0, select_folder);

}  // namespace title
