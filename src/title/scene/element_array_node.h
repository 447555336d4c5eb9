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

inline constexpr Ptr<u32> element_array_node_type{0x3562C4};
inline constexpr Ptr<u32> element_array_users{0x3562C8};

/// Draw callback: queues the node, or when deferred runs its handler and queues its elements as one batch.
inline constexpr Original<void(Ptr<ElementArrayNode> node, const Mat4& matrix, bool deferred)> element_array_node_draw{
    0x0013E450};

/// Sets the emitter or other typed object that runs before the node is drawn.
inline constexpr Original<void(Ptr<ElementArrayNode> node, Ptr<TypedObject> handler)> element_array_node_set_handler{
    0x0013E520};

/// Allocates the node's element array anew.
inline constexpr Original<void(Ptr<ElementArrayNode> node)> element_array_node_allocate{0x0013E530};

/// Drops a use of the node type and unregisters it with the last one.
inline constexpr Original<void()> element_array_node_release_type{0x0013E560};

/// Creates a node with its element array copied from the definition.
inline constexpr Original<Ptr<ElementArrayNode>(Ptr<char> name, Ptr<ElementArrayDefinition> definition)>
    element_array_node_create{0x0013E580};

/// Destroy callback: frees the node's element array and batch record.
inline constexpr Original<void(Ptr<ElementArrayNode> node)> element_array_node_destroy{0x0013E660};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> element_array_node_register_type{0x0013E690};

}  // namespace title
