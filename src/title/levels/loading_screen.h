// The loading screen with its progress bar.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<MaterialBlock> loading_bar_material{0x356A68};
inline constexpr Ptr<f32> loading_brightness{0x356AC0};  // 0: black, 1: fully shown
inline constexpr Ptr<Ptr<TextureRecord>> loading_texture{0x356AC4};
inline constexpr Ptr<Ptr<TitleEvent>> loading_screen_finished{0x356AC8};  // set when its thread ends
inline constexpr Ptr<Ptr<TextureRecord>> loading_bar_texture{0x356ACC};
inline constexpr Ptr<MaterialBlock> loading_material{0x356AD0};
inline constexpr Ptr<Ptr<ResourceRecord>> loading_bar_picture{0x356B24};
inline constexpr Ptr<f32> loading_progress{0x356B34};  // 0 to 1
inline constexpr Ptr<MaterialBlock> loading_fade_material{0x356B38};
inline constexpr Ptr<Ptr<ResourceRecord>> loading_picture{0x356B8C};
inline constexpr Ptr<f32> loading_start_time{0x356B90};  // when the screen opened, in units of the title's clock
inline constexpr Ptr<b8> loading_screen_must_stop{0x356B98};
inline constexpr Ptr<Ptr<TitleThreadRecord>> loading_screen_thread{0x356BA0};

inline constexpr Ptr<const f32> loading_bar_length{0x20DAB4};  // points of the screen

/// 76 entries; objects that are loaded with each level, for the bar.
inline constexpr Ptr<const u32> expected_object_counts{0x21B8F8};

/// 76 entries; models and room objects that are set up with each level, for the bar.
inline constexpr Ptr<const u32> expected_instance_counts{0x21BA30};

inline constexpr Ptr<char> loading_bar_picture_name{0x20DAB8};
inline constexpr Ptr<char> loading_picture_name{0x20DAD4};

/// Thread body: draws the loading picture with its progress bar and fade.
void loading_screen_run(u32 parameter);

/// Requests the loading pictures, mutes the sound and starts the loading-screen thread.
void loading_screen_start();

/// Stops the loading-screen thread, releases its pictures and restores the sound.
void loading_screen_stop();

}  // namespace title
