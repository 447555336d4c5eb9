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

/// Creates an effect of a named class, of which two are made as another one; null for an unknown class.
Ptr<EffectObject> effect_create_by_class_name(Ptr<char> class_name, Ptr<char> instance_name);

/// Creates an effect of a named class under a name of its own; null for an unknown class, and where the level must not
/// show it.
Ptr<EffectObject> effect_create_by_name(Ptr<char> class_name, Ptr<char> instance_name);

void effect_name_list_reset();

/// Returns the entry, or null when the same name is already listed: then that one stays.
Ptr<EffectNameEntry> effect_name_list_add(Ptr<EffectNameEntry> entry);

void effect_name_list_remove(Ptr<EffectNameEntry> entry);

/// Finds a name without regard to case; null when it is not listed.
Ptr<EffectNameEntry> effect_name_list_find(Ptr<char> name);

inline constexpr Ptr<Ptr<EffectNameEntry>> first_effect_name{0x3562EC};

}  // namespace title
