// Four objects get their shadows only with the one that stands for all of them.
#include "title/script/commands/script_shadows.h"

#include "title/files/file_stream.h"
#include "title/objects/character_shadow.h"
#include "title/objects/named_objects.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Ptr<char> shadow_group[] = {Text{0x201B34, "member 1"}, Text{0x201B28, "member 2"},
                                      Text{0x201B1C, "member 3"}, Text{0x201B10, "member 4"}};

/// Calls `change` for the object and, if it is the group, for its members.
template <class Change>
static void change_shadows(const Change& change, Ptr<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe) {
    const auto is_named = [&](Ptr<char> name) { return text_equals(object->name, name); };
    if (*subframe) {
        change(caster, object, subframe);
    } else if (!std::ranges::any_of(shadow_group, is_named)) {
        change(caster, object, nullptr);
        if (is_named(group_name)) {
            for (const Ptr<char> name : shadow_group) {
                if (const Ptr<NamedObject> member = named_object_find(name)) {
                    change(caster, member, nullptr);
                }
            }
        }
    }
}

SCRIPT_COMMAND(sub_00048D00, script_shadow_add);
void script_shadow_add(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe) {
    change_shadows(character_shadow_add, caster, object, subframe);
}

SCRIPT_COMMAND(sub_00048E40, script_shadow_remove);
void script_shadow_remove(OrNone<NamedObject> caster, Ptr<NamedObject> object, Ptr<char> subframe) {
    change_shadows(character_shadow_remove, caster, object, subframe);
}

SCRIPT_COMMAND(sub_00048F80, script_shadow_configure);
void script_shadow_configure(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags) {
    character_shadow_set_parameters(object, near_distance, far_distance, flags);
}

}  // namespace title
