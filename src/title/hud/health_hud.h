// Draws the hero's health bars.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<ResourceRecord>> health_fill_picture{0x357AD0};
inline constexpr Ptr<b8> health_hud_shows{0x357AD4};  // set by scripts
inline constexpr Ptr<Ptr<TextureRecord>> health_fill_texture{0x357AD8};
inline constexpr Ptr<Ptr<ResourceRecord>> health_frame_picture{0x357ADC};
inline constexpr Ptr<Ptr<TextureRecord>> health_frame_texture{0x357AE4};

inline constexpr Ptr<const f32> health_bar_height{0x20E93C};  // of a full bar

inline constexpr Ptr<char> health_growth_suffix{0x20E940};  // behind the hero's name: the effect of a grown maximum
inline constexpr Ptr<char> health_fill_picture_name{0x20E950};
inline constexpr Ptr<char> health_frame_picture_name{0x20E964};

/// Lets the health bars be shown or not.
void health_hud_set_shown(bool shown);

/// Draws the health bars and plays the effect of a grown maximum.
inline constexpr Original<void()> health_hud_draw{0x001522F0};

/// Loads the two bar pictures at level set-up; the bars are not shown yet.
void health_hud_load();

/// Releases the two bar pictures at level tear-down.
void health_hud_release();

}  // namespace title
