// The parts that ripple are known by their names, for hero and companion alike.
#include "title/objects/hero_veil.h"

#include "title/effects/screen/distorted_parts.h"
#include "title/objects/named_objects.h"
#include "title/system/game_state.h"

namespace title {

namespace {

constexpr u32 veiled_parts[] = {0x20B044, 0x2087E4, 0x20B03C, 0x20B034, 0x20B02C,
                                0x20B024, 0x20B01C, 0x205094, 0x205084, 0x205078};  // addresses of their names

/// Calls a function with each veiled part of the hero and his companion.
template <class Function>
void for_each_veiled_part(Function function) {
    for (const Ptr<NamedObject> owner : {hero_actor->as<NamedObject>(), named_object_find(companion_name)}) {
        for (const u32 name : veiled_parts) {
            if (owner) {
                function(owner, Ptr<char>{name});
            }
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_000F1FE0, hero_veil_put_on);
void hero_veil_put_on() {
    if (!*hero_is_veiled) {
        for_each_veiled_part(distorted_part_add);
    }
    *hero_is_veiled = 1;
}

GUEST_FUNCTION(sub_000F2140, hero_veil_take_off);
void hero_veil_take_off() {
    if (*hero_is_veiled) {
        for_each_veiled_part(distorted_part_remove);
    }
    *hero_is_veiled = 0;
}

}  // namespace title
