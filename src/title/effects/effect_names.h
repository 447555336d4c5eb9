// Creates effects by name and leaves out those that a level must not show.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Name of an effect class and its create routine.
struct EffectNameEntry {
    Ptr<char> name;
    Callback<Ptr<EffectObject>(Ptr<char> name)> create;
    u8 unknown_8[4];
    Ptr<EffectNameEntry> next;
};
static_assert(sizeof(EffectNameEntry) == 16);

inline constexpr Ptr<Ptr<EffectNameEntry>> first_effect_name{0x3562EC};

/// Creates an effect of a named class, some names replaced by another; 0 for an unknown class.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> class_name, Ptr<char> object_name)> effect_create_by_class_name{
    0x000E4F10};

/// Returns the class name to look up: the given one, a replacement, or a name that no class has where the level must
/// not show the effect.
inline constexpr Original<Ptr<char>(Ptr<char> class_name, Ptr<char> instance_name), Registers<EAX, EDI>>
    effect_name_remap{0x0013CF30};

/// Creates an effect of a named class under a name of its own and returns it; 0 for an unknown or suppressed one.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> class_name, Ptr<char> instance_name)> effect_create_by_name{
    0x0013D750};

/// Empties the list of effect names.
inline constexpr Original<void()> effect_name_list_reset{0x0013F970};

/// Appends an effect name; returns 0 and adds nothing when the same name is already listed.
inline constexpr Original<Ptr<EffectNameEntry>(Ptr<EffectNameEntry> entry)> effect_name_list_add{0x0013F980};

/// Returns the first listed entry of that name, ignoring case, or 0.
inline constexpr Original<Ptr<EffectNameEntry>(Ptr<char> name)> effect_name_list_find{0x0013FA00};

}  // namespace title
