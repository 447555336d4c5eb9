// Starts the model system and holds what all models share.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/node_type.h"

namespace title {

struct GrammarSection;
struct TexCoordLayer;

/// Registers the model node type, the model files and their grammar, and makes the shared texture transforms, all on
/// the first call. Returns the number of calls. The game has no use for the records that it can ask for.
u32 model_system_start(u32 record_count);

/// Registers skeletons and animations, and makes room for so many poses that are kept, all on the first call.
void model_system_start_posing(u32 pose_count);

inline constexpr Ptr<Ptr<GrammarSection>> animation_section{0x36D940};
inline constexpr Ptr<u32> pose_object_type{0x36D944};  // type number of PoseObject
inline constexpr Ptr<Ptr<TitleLock>> pose_cache_lock{0x36D948};
inline constexpr Ptr<ListNode> pose_cache_tail{0x36D94C};  // behind the pose that was used longest ago
inline constexpr Ptr<u32> node_attachment_type{0x36D958};  // type number of NodeAttachment
inline constexpr Ptr<Ptr<GrammarSection>> skeleton_section{0x36D95C};
inline constexpr Ptr<ListNode> pose_cache_head{0x36D960};  // of the PoseCacheEntry records, the last used one first

inline constexpr Text skeleton_extension{0x20DEFC, "skl"};  // without the dot

/// The top sections of model definitions; the second one comes in files that a model includes.
inline constexpr Ptr<Ptr<GrammarSection>> model_section{0x36D8F4};
inline constexpr Ptr<Ptr<GrammarSection>> morph_section{0x36D914};

/// The texture transforms that all models share, by the names of the stages that have them.
inline constexpr Ptr<Ptr<TexCoordLayer>> ramp_transform{0x36D8F8};
inline constexpr Ptr<Ptr<TexCoordLayer>> scrolling_transforms{0x36D900};  // one for each stage
inline constexpr Ptr<Ptr<TexCoordLayer>> mirroring_transform{0x36D910};
inline constexpr Ptr<Ptr<TexCoordLayer>> projected_transform{0x36D924};

}  // namespace title
