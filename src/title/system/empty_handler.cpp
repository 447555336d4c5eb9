// The function that does nothing.
#include "title/system/empty_handler.h"

namespace title {

GUEST_FUNCTION(sub_0013B0C0, empty_handler);
void empty_handler() {}

}  // namespace title
