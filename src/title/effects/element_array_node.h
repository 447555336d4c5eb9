// Gives level objects a scene node that draws many small elements as one batch.
#pragma once

#include "guest/guest.h"
#include "title/drawing/sprite_batch.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Texture, count and stride from which an element array is made.
struct ElementArrayDefinition {
    u32 count;
    Ptr<Sprite> elements;  // copied into the node; null: none
    u32 stride;            // bytes from element to element; 0: 44
    u32 draw_flags;
};
static_assert(sizeof(ElementArrayDefinition) == 16);

/// Scene frame that draws many small elements as one batch.
struct ElementArrayNode : SceneFrame {
    Ptr<BufferRecord> sprite_list;
    u8 unknown_228[100];
    u32 count;
    Ptr<Sprite> elements;      // stride bytes each; null: it draws nothing
    u32 stride;                // bytes from element to element
    u32 draw_flags;            // bits of SpriteFlag, bit 4 always set
    Ptr<TypedObject> handler;  // evaluated before each draw; may be null
    u8 unknown_348[4];
};
static_assert(sizeof(ElementArrayNode) == 352);

// The node type exists as long as somebody uses it.

void element_array_node_register_type();
void element_array_node_release_type();

/// Creates a node with copies of the definition's elements; null when there is no memory.
Ptr<ElementArrayNode> element_array_node_create(Ptr<char> name, Ptr<ElementArrayDefinition> definition);

/// Makes the node's elements anew, all zero.
void element_array_node_allocate(Ptr<ElementArrayNode> node);

/// Sets the object that moves the elements before they are drawn.
void element_array_node_set_handler(Ptr<ElementArrayNode> node, Ptr<TypedObject> handler);

// Callbacks of the node type

void element_array_node_draw(Ptr<ElementArrayNode> node, const Mat4& matrix, bool from_draw_list);
void element_array_node_destroy(Ptr<ElementArrayNode> node);

inline constexpr Ptr<u32> element_array_node_type{0x3562C4};

}  // namespace title
