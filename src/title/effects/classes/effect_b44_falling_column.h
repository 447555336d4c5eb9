// Lets yellowish sprites fall through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B44. Lets yellowish sprites fall through a standing column.
struct EffectB44 : SpriteEffect {};
static_assert(sizeof(EffectB44) == 400);

inline constexpr Ptr<u32> effect_b44_node_type{0x353998};
inline constexpr Ptr<u32> effect_b44_users{0x35399C};

/// Height below which a sprite begins again 40 higher up.
inline constexpr Ptr<const f32> falling_column_bottom{0x2061B0};

inline constexpr Ptr<char> falling_sprite_texture_name{0x20C5C8};

/// Builds an idle B44 effect with its fifty sprites in two crossed planes and returns it.
inline constexpr Original<Ptr<EffectB44>(Ptr<char> name, u32 node_type, u32 size)> effect_b44_construct{0x0011ADC0};

/// Creates a B44 effect, a column of falling yellowish sprites.
inline constexpr Original<Ptr<EffectB44>(Ptr<char> name)> effect_b44_create{0x0011AF60};

/// Draw callback: queues the effect, or when called back lets the sprites fall and draws them.
inline constexpr Original<void(Ptr<EffectB44> effect, const Mat4& matrix, bool draw_now)> effect_b44_draw{0x0011AF80};

}  // namespace title
