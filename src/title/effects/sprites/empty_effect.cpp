// An effect that shows nothing and knows no command.
#include "title/effects/sprites/empty_effect.h"

#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/system/empty_handler.h"

namespace title {

// Creates an effect whose state and parameter queries share a handler that returns zero, while its
// command, parameter setter and launch share one that does nothing. Callers get null when
// effect_create fails.
static Ptr<EmptyEffect> empty_effect_create(Ptr<char> name) {
    const auto effect = effect_create<EmptyEffect>(name, empty_effect_node_type);
    if (effect) {
        effect->get_state.address = effect->get_parameter.address = AnyCallback(effect_handler_return_zero).address;
        effect->command.address = effect->set_parameter.address = effect->launch.address =
            AnyCallback(empty_handler).address;
    }
    return effect;
}
GUEST_FUNCTION(sub_0010E5F0, empty_effect_create);

}  // namespace title
