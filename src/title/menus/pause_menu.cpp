// Opens and closes the pause menu, with its pictures and sounds. What its pages show and do is in pause_menu_pages.cpp.
#include "title/menus/pause_menu.h"

#include "title/drawing/material_block.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/menus/frontend_state.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"

namespace title {

namespace {

// Holds the pictures, sounds and starting state of the pause menu. Loading at level set-up
// acquires the pictures idle and creates the sound voices; opening the menu demands the pictures,
// and closing it drops that demand while the files stay acquired until the release. pause_page
// carries the state between calls: pause_menu_open leaves it alone and relies on opened, which
// pause_menu_load and pause_menu_take_finished set. The colour arrays have 12 entries, of which
// the first ten are reset here.
constexpr u32 coloured_rows = 10;

// Blends by the picture's alpha and ignores depth and facing, so the bars lie over whatever was
// drawn before.
MaterialBlock slider_material() {
    return {.colours = MaterialBlock::texture_alone,
            .alphas = MaterialBlock::texture_alone,
            .clamping = {MaterialBlock::clamped},
            .source_blend = MaterialBlock::by_alpha,
            .destination_blend = MaterialBlock::by_rest_of_alpha,
            .depth_comparison = MaterialBlock::always_visible,
            .culling = MaterialBlock::cull_nothing};
}

constexpr Array<Ptr<ResourceRecord>, 3> pause_sound_files{0x32E8B0};  // of pause_sounds
constexpr Array<Ptr<SoundVoice>, 3> pause_sounds{0x32E8BC};           // by PauseSound

// A sound without a name, file or sample ends up with a null voice, which pause_menu_play_sound
// passes over.
void load_sound(u32 sound) {
    const Ptr<char> name = pause_sound_names[sound];
    pause_sound_files[sound] = name ? resource_acquire(name) : nullptr;
    const Ptr<SoundSample> sample = resource_fetch(pause_sound_files[sound]).as<SoundSample>();
    pause_sounds[sound] = sample ? sound_voice_create_2d(sample, 1) : nullptr;
    if (pause_sounds[sound]) {
        sound_voice_set_group(pause_sounds[sound], *effect_sounds);
    }
}

void release_sound(u32 sound) {
    Ptr<ResourceRecord>& file = pause_sound_files[sound];
    // The voice was created from the file's sample, so it goes before the file is released.
    if (pause_sounds[sound]) {
        sound_voice_destroy(pause_sounds[sound]);
        pause_sounds[sound] = nullptr;
    }
    if (file && file->fetch_count) {
        --file->fetch_count;
    }
    resource_release(file);
    // A null file also tells pause_menu_open that this sound has to be loaded again.
    file = nullptr;
}

}  // namespace

GUEST_FUNCTION(sub_00030100, pause_menu_load);
void pause_menu_load() {
    *pause_page = PausePage::opened;
    pause_second_slider->file = resource_acquire_idle(second_slider_name);
    pause_first_slider->file = resource_acquire_idle(first_slider_name);
    pause_second_slider->material = pause_first_slider->material = slider_material();
    for (int sound = 0; sound < pause_sounds.size(); ++sound) {
        load_sound(sound);
    }
}

GUEST_FUNCTION(sub_00030210, pause_menu_release);
void pause_menu_release() {
    for (const Ptr<PausePicture> picture : {pause_second_slider, pause_first_slider}) {
        resource_release(picture->file);
        picture->file = nullptr;
    }
    for (int sound = 0; sound < pause_sounds.size(); ++sound) {
        release_sound(sound);
    }
}

constexpr Ptr<s32> pause_unread_word{0x32E8C8};  // cleared when the menu opens, never read

GUEST_FUNCTION(sub_00030710, pause_menu_open);
void pause_menu_open() {
    *pause_unread_word = 0;
    *pause_row = 0;
    pause_menu_reset_colours();
    std::ranges::fill(pause_row_scales, 1.0f);
    // The pictures were only acquired idle at load; this asks for their data.
    // pause_menu_drop_pictures is the counterpart.
    resource_demand(pause_second_slider->file);
    resource_demand(pause_first_slider->file);
    for (int sound = 0; sound < pause_sounds.size(); ++sound) {
        // Sounds are normally there since pause_menu_load; only one whose file is null is tried
        // again.
        if (!pause_sound_files[sound]) {
            load_sound(sound);
        }
    }
    *pause_frame_time = 0;
    *pause_time = 0;
}

constexpr Array<Vec4, 12> pause_second_row_colours{0x32E738};

GUEST_FUNCTION(sub_00030260, pause_menu_reset_colours);
void pause_menu_reset_colours() {
    // All zero includes the alpha, so the rows start invisible and come up as their colours are
    // moved towards their goals.
    std::ranges::fill(pause_row_colours.first(coloured_rows), Vec4{});
    std::ranges::fill(pause_second_row_colours.first(coloured_rows), Vec4{});
}

GUEST_FUNCTION(sub_000304F0, pause_menu_take_finished);
bool pause_menu_take_finished() {
    // Setting the page back to opened makes the answer true only once for each closing and readies
    // the menu for the next pause.
    if (*pause_page != PausePage::finished) {
        return false;
    }
    *pause_page = PausePage::opened;
    return true;
}

GUEST_FUNCTION(sub_000306C0, pause_menu_play_sound);
void pause_menu_play_sound(PauseSound sound) {
    if (const Ptr<SoundVoice> voice = sound < u32{pause_sounds.size()} ? pause_sounds[sound] : nullptr) {
        // Stopped first, so that a quick second press starts the sound afresh.
        sound_voice_stop(voice);
        sound_voice_play(voice, 0);
    }
}

GUEST_FUNCTION(sub_000306F0, pause_menu_drop_pictures);
void pause_menu_drop_pictures() {
    resource_drop_demand_later(pause_second_slider->file);
    resource_drop_demand_later(pause_first_slider->file);
}

}  // namespace title
