// Effects that only hold a place in the scene.
#include "title/effects/scenery/unseen_effects.h"

#include "title/effects/effect_class_registry.h"

namespace title {

// Registers two effect classes that add nothing to the plain EffectObject, each tied to its own
// node type and user count, and creates effects of the first.
constexpr Ptr<u32> unseen_effect_node_type{0x352664};
constexpr Ptr<u32> unseen_effect_users{0x352668};
constexpr Ptr<u32> unused_effect_node_type{0x355994};
constexpr Ptr<u32> unused_effect_users{0x355998};

// With no fields of its own to free, the class can use the common destroy routine.
static const EffectClass unseen_class{unseen_effect_node_type, unseen_effect_users, nullptr, effect_object_destroy,
                                      no_base};
static const EffectClass unused_class{unused_effect_node_type, unused_effect_users, nullptr, effect_object_destroy,
                                      no_base};

GUEST_FUNCTION(sub_000FC700, unseen_effect_create);
Ptr<EffectObject> unseen_effect_create(Ptr<char> name) {
    // The node type is read anew at each call. A class with more fields would have to pass its own
    // size here.
    return effect_object_create(name, *unseen_effect_node_type, sizeof(EffectObject));
}

GUEST_FUNCTION(sub_000FC720, unseen_effect_register);
void unseen_effect_register() {
    effect_class_register(unseen_class);
}

GUEST_FUNCTION(sub_000FC760, unseen_effect_unregister);
// Has to name the same class object as the register call, since that holds the pointer to the user
// count.
void unseen_effect_unregister() {
    effect_class_unregister(unseen_class);
}

GUEST_FUNCTION(sub_001383F0, unused_effect_register);
void unused_effect_register() {
    effect_class_register(unused_class);
}

GUEST_FUNCTION(sub_00138430, unused_effect_unregister);
void unused_effect_unregister() {
    effect_class_unregister(unused_class);
}

}  // namespace title
