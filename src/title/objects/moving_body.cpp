// Lets go of what a flight needed.
#include "title/objects/moving_body.h"

#include "title/system/heap.h"

namespace title {

GUEST_FUNCTION(sub_000CC100, moving_body_release)
void moving_body_release(Ptr<FlightBuffer> buffer) {
    if (buffer->block) {
        heap_free(buffer->block);
        buffer->block = nullptr;
        buffer->size = 0;
    }
}

}  // namespace title
