// Elements are sprites, whose texture the queue that draws them chooses.
#include "title/effects/element_array_node.h"

#include <cstring>

#include "title/drawing/sprite_batch.h"
#include "title/effects/screen/screen_distortion.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/typed_object.h"
#include "title/system/heap.h"

namespace title {

// Keeps an array of sprite-like elements in a scene node and draws it in two passes. The first
// draw call only enters the node in the draw list; the call from that list lets the handler change
// the elements and then queues them as a batch. The type must be registered before a node is
// created, because creation reads the registered type. A node owns its elements and its sprite
// list, and its destroy callback frees both.
constexpr Ptr<u32> element_array_users{0x3562C8};

GUEST_FUNCTION(sub_0013E690, element_array_node_register_type);
void element_array_node_register_type() {
    if ((*element_array_users)++ == 0) {
        sprite_batch_acquire();
        *element_array_node_type =
            node_type_register({.draw = element_array_node_draw, .destroy = element_array_node_destroy});
    }
}

GUEST_FUNCTION(sub_0013E560, element_array_node_release_type);
void element_array_node_release_type() {
    // The first test keeps a release without users from wrapping the count below 0. Only the last
    // user gives up the batch and the type.
    if (*element_array_users && --*element_array_users == 0) {
        sprite_batch_release();
        node_type_release(*element_array_node_type);
    }
}

GUEST_FUNCTION(sub_0013E580, element_array_node_create);
Ptr<ElementArrayNode> element_array_node_create(Ptr<char> name, Ptr<ElementArrayDefinition> definition) {
    constexpr u32 always_set = 0x10;
    const auto node =
        scene_frame_create(name, *element_array_node_type, sizeof(ElementArrayNode)).as<ElementArrayNode>();
    if (!node) {
        return nullptr;
    }
    node->count = definition->count;
    node->draw_flags = definition->draw_flags | always_set;
    node->stride = definition->stride ? definition->stride : sizeof(Sprite);
    // Count and stride must be set by now, since the allocation multiplies them.
    element_array_node_allocate(node);
    const Ptr<u8> elements = node->elements.as<u8>();
    // A stride of 64 gets the 44 bytes of a sprite and keeps the rest as allocated; a stride below
    // 44 gets only what fits, so no copy runs into the next element. The source is always packed
    // as whole sprites.
    const auto size = std::min<std::size_t>(node->stride, sizeof(Sprite));
    for (u32 i = 0; elements && definition->elements && i < node->count; ++i) {
        std::memcpy(&elements[i * node->stride], &definition->elements[i], size);
    }
    node->sprite_list = buffer_record_create(node->count);
    return node;
}

GUEST_FUNCTION(sub_0013E530, element_array_node_allocate);
// The old contents are lost, and the size follows the node's current stride and count.
void element_array_node_allocate(Ptr<ElementArrayNode> node) {
    heap_free(node->elements);
    node->elements = heap_allocate(node->stride * node->count).as<Sprite>();
}

GUEST_FUNCTION(sub_0013E520, element_array_node_set_handler);
void element_array_node_set_handler(Ptr<ElementArrayNode> node, Ptr<TypedObject> handler) {
    node->handler = handler;
}

GUEST_FUNCTION(sub_0013E450, element_array_node_draw);
void element_array_node_draw(Ptr<ElementArrayNode> node, const Mat4& matrix, bool from_draw_list) {
    if (!node->elements) {
        return;
    }
    if (!from_draw_list) {
        draw_list_add(node, matrix);
        return;
    }
    // Elements in the world are moved by the node's place, others lie below it.
    const bool in_world = node->draw_flags & SpriteFlag::in_world;
    // The place is applied once: either the handler gets the matrix and the queue the identity, or
    // the other way round.
    if (node->handler) {
        typed_object_evaluate(node->handler, node, in_world ? &matrix : &identity);
    }
    screen_distortion_queue_batch(in_world ? identity : matrix, node->sprite_list, node->elements, node->draw_flags,
                                  node->stride);
}

GUEST_FUNCTION(sub_0013E660, element_array_node_destroy);
void element_array_node_destroy(Ptr<ElementArrayNode> node) {
    heap_free(node->elements);
    node->elements = nullptr;
    buffer_record_destroy(node->sprite_list);
}

}  // namespace title
