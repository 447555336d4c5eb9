// Draws the spell buttons and the offered context action.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

constexpr f32 action_button_size = 40;

/// The place of a button: 0 is for the offered action, the others have the spells.
Vec2 action_button_place(u32 button);

/// Releases the display's pictures and its sound at level tear-down.
void action_hud_release();

/// Draws the three spell buttons and the offered context action with its caption.
void action_hud_draw();
inline constexpr Unhooked<void()> action_hud_draw_unhooked{0x00150110};

/// Loads the display's pictures and sound at level set-up and withdraws any offered action.
void action_hud_load();
inline constexpr Unhooked<void()> action_hud_load_unhooked{0x00151250};

inline constexpr Ptr<Ptr<TextureRecord>> button_texture{0x3578C4};  // an action button at rest

/// By action id, null without a picture.
inline constexpr Array<Ptr<TextureRecord>, 48> action_textures{0x357998};

/// 0 when the action changes, 1: its caption is fully visible.
inline constexpr Ptr<f32> context_action_fade{0x357A7C};
inline constexpr Number context_action_fade_step{0x20E598, 0.05};  // 60 times a second

inline constexpr Ptr<Ptr<TextureRecord>> pressed_button_texture{0x357A88};

/// Drawn for action 32 where the hero cannot fly; entry 68 of action_textures.
inline constexpr Ptr<Ptr<TextureRecord>> no_flight_texture{0x357AA8};

inline constexpr Ptr<f32> action_45_time{0x357AAC};  // rises by this step 60 times a second
inline constexpr Number action_45_step{0x1FB5F0, 0.75}, action_45_end{0x1FB5B0, 16};

inline constexpr Number spell_button_inset_x{0x1FD054, 4};        // of a spell picture in its button
inline constexpr Number spell_button_inset_bottom{0x200F8C, 36};  // of a spell picture in its button

/// Each: the upper, right, lower and left button for each action_hud_layout.
inline constexpr Array<const Vec2, 16> action_button_places{0x21BC90};
inline constexpr Array<const Vec2, 16> action_button_second_places{0x21BDB0};
inline constexpr Array<const Vec2, 16> action_button_third_places{0x21BE30};

}  // namespace title
