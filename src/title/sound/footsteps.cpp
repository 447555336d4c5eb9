// Each ground has up to six step sounds, numbered from 1 on. Five steps can be heard at a time.
#include "title/sound/footsteps.h"

#include "guest/format.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/sound/object_sound.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/system/heap.h"

namespace title {

namespace {

std::span<Ptr<SoundVoice>> voices() {
    return footstep_voices;
}

void stop(Ptr<SoundVoice>& voice) {
    if (voice) {
        sound_voice_destroy(voice);
        voice = nullptr;
    }
}

/// Stops at the first number without a file.
void load_variants(FootstepSurface& surface, Ptr<char> name) {
    for (u32& count = surface.variant_count; count < std::size(surface.sounds); ++count) {
        constexpr Text step_sound_format{0x209FBC,
                                         "%s %d.wav"};  // takes the name of the surface and a number from 1 on
        const GuestText source(format_message(step_sound_format, {name, count + 1}));
        const GuestText finished(format_message(Text{0x209FB0, "%s %d.wvc"}, {name, count + 1}));
        if (!file_path_exists(finished) && !file_path_exists(source)) {
            return;
        }
        surface.sounds[count] = resource_acquire(source);
        if (!surface.sounds[count]) {
            return;
        }
    }
}

}  // namespace

constexpr Ptr<u32> footstep_voice_index{0x342F74};  // 0 to 4, the voice used last

GUEST_FUNCTION(sub_000DD8B0, footstep_load_sounds);
void footstep_load_sounds() {
    const FileFolder folder(sound_folder);
    for (int i = 0; i < footstep_surfaces.size(); ++i) {
        footstep_surfaces[i] = {};
        if (const Ptr<char> name = step_surface_names[i]) {
            load_variants(footstep_surfaces[i], name);
        }
    }
    std::ranges::fill(voices(), nullptr);
    *footstep_voice_index = 0;
}

GUEST_FUNCTION(sub_000DD9C0, footstep_release_sounds);
void footstep_release_sounds() {
    std::ranges::for_each(voices(), stop);
    for (FootstepSurface& surface : footstep_surfaces) {
        for (u32 i = 0; i < surface.variant_count; ++i) {
            resource_release(surface.sounds[i]);
        }
        surface = {};
    }
}

GUEST_FUNCTION(sub_000DDA30, footstep_release_finished);
void footstep_release_finished() {
    for (Ptr<SoundVoice>& voice : voices()) {
        if (voice && sound_voice_get_state(voice) == SoundVoice::idle) {
            stop(voice);
        }
    }
}

static Ptr<SoundVoice> make_voice(Ptr<ResourceRecord> file) {
    const ResourceUse<SoundSample> sample(file);
    if (!sample) {
        return nullptr;
    }
    heap_push(*object_heap);
    const Ptr<SoundVoice> voice = sound_voice_create_3d(sample, 1);
    if (voice) {
        sound_voice_set_group(voice, *effect_sounds);
    }
    heap_pop();
    return voice;
}

void footstep_play_unhooked(Ptr<NamedObject> walker) {
    constexpr f32 full_volume_distance = 1000, silent_distance = 5000;
    const u32 ground = *ground_surface;
    const bool is_known = ground != 0 && ground < u32{footstep_surfaces.size()};
    if (!is_known || footstep_surfaces[ground].variant_count == 0 || !walker->frame || !*current_room) {
        return;
    }
    const FootstepSurface& surface = footstep_surfaces[ground];
    *footstep_voice_index = (*footstep_voice_index + 1) % voices().size();
    Ptr<SoundVoice>& voice = voices()[*footstep_voice_index];
    stop(voice);
    const u32 variant = *last_footstep_variant = game_random_other_index(surface.variant_count, *last_footstep_variant);
    voice = make_voice(surface.sounds[variant]);
    if (voice) {
        const Mat4& place = scene_frame_world(walker->frame);
        sound_voice_set_position(voice, place.translation());
        sound_voice_set_velocity(voice, {});
        sound_voice_set_facing(voice, place.axis(2));
        sound_voice_set_distances(voice, full_volume_distance, silent_distance);
        sound_voice_set_volume(voice, 1);
        sound_voice_set_alternate_bins(voice, (*current_room)->has_alternate_speakers);
        sound_voice_play(voice, 0);
    }
}

}  // namespace title
