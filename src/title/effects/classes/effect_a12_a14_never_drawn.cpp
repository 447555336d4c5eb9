// Effects that only hold a place in the scene.
#include "title/effects/classes/effect_a12_a14_never_drawn.h"

#include "title/effects/classes/effect_class_registry.h"

namespace title {

// Describes two effect classes that are never drawn, each with its own node type and user count
// but the same destroy callback. Registering and unregistering pass the same record, so both work
// on the same globals.
static const EffectClass effect_a12{effect_a12_node_type, effect_a12_users, nullptr, effect_object_destroy, no_base};
static const EffectClass effect_a14{effect_a14_node_type, effect_a14_users, nullptr, effect_object_destroy, no_base};

GUEST_FUNCTION(sub_000FC700, effect_a12_create)
Ptr<EffectObject> effect_a12_create(Ptr<char> name) {
    // The node type is read at each call, so the class must be registered before. The class adds
    // no fields to EffectObject.
    return effect_object_create(name, *effect_a12_node_type, sizeof(EffectObject));
}

GUEST_FUNCTION(sub_000FC720, effect_a12_register)
void effect_a12_register() {
    effect_class_register(effect_a12);
}

GUEST_FUNCTION(sub_000FC760, effect_a12_unregister)
void effect_a12_unregister() {
    effect_class_unregister(effect_a12);
}

GUEST_FUNCTION(sub_001383F0, effect_a14_register)
void effect_a14_register() {
    effect_class_register(effect_a14);
}

GUEST_FUNCTION(sub_00138430, effect_a14_unregister)
void effect_a14_unregister() {
    effect_class_unregister(effect_a14);
}

}  // namespace title
