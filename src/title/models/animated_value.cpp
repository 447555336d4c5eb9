// Tells the title about the type of animated values.
#include "title/models/animated_value.h"

namespace title {

GUEST_FUNCTION(sub_001805F0, animated_value_register)
void animated_value_register() {
    *animated_value_type =
        typed_object_register_type({.evaluate = animated_value_evaluate, .release_object = animated_value_release});
}

}  // namespace title
