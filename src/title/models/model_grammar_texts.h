// The texts of the image that model_grammar reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> name_keyword{0x204320};
inline constexpr Ptr<char> textures_keyword{0x204BE4};  // adds a material layer
inline constexpr Ptr<char> position_keyword{0x20D984};
inline constexpr Ptr<char> no_drawing_keyword{0x20DF58};
inline constexpr Ptr<char> marked_four_uvs_word{0x20F4E0};
inline constexpr Ptr<char> marked_three_uvs_word{0x20F4E8};
inline constexpr Ptr<char> marked_two_uvs_word{0x20F4F0};
inline constexpr Ptr<char> marked_one_uv_word{0x20F4F8};   // like one_uv_word, and sets bit 28
inline constexpr Ptr<char> vertex_colours_word{0x20F500};  // part flag: the vertices have colours
inline constexpr Ptr<char> format_bit_19_word{0x20F508};   // part flag whose use is not known

/// Part flags: what the texture stages get, one for each stage.
inline constexpr Ptr<char> fourth_projected_word{0x20F510};
inline constexpr Ptr<char> third_projected_word{0x20F51C};
inline constexpr Ptr<char> second_projected_word{0x20F528};
inline constexpr Ptr<char> first_projected_word{0x20F534};
inline constexpr Ptr<char> fourth_ramp_word{0x20F540};
inline constexpr Ptr<char> third_ramp_word{0x20F54C};
inline constexpr Ptr<char> second_ramp_word{0x20F560};
inline constexpr Ptr<char> first_ramp_word{0x20F56C};

inline constexpr Ptr<char> normals_word{0x20F578};  // part flag: the vertices have normals
inline constexpr Ptr<char> fourth_scrolling_word{0x20F57C};
inline constexpr Ptr<char> third_scrolling_word{0x20F584};
inline constexpr Ptr<char> second_scrolling_word{0x20F58C};
inline constexpr Ptr<char> first_scrolling_word{0x20F594};
inline constexpr Ptr<char> fourth_mirroring_word{0x20F59C};
inline constexpr Ptr<char> third_mirroring_word{0x20F5A4};
inline constexpr Ptr<char> second_mirroring_word{0x20F5AC};
inline constexpr Ptr<char> first_mirroring_word{0x20F5B4};

inline constexpr Ptr<char> four_uvs_word{0x20F5BC};
inline constexpr Ptr<char> three_uvs_word{0x20F5C0};
inline constexpr Ptr<char> two_uvs_word{0x20F5C4};
inline constexpr Ptr<char> one_uv_word{0x20F5C8};  // part flag: one set of texture coordinates
inline constexpr Ptr<char> cull_reversed_word{0x20F764};
inline constexpr Ptr<char> cull_normal_word{0x20F768};
inline constexpr Ptr<char> cull_nothing_word{0x20F76C};
inline constexpr Ptr<char> morph_section_name{0x20F774};  // also each target in it
inline constexpr Ptr<char> triangle_keyword{0x20F780};
inline constexpr Ptr<char> triangle_list_section_name{0x20F788};
inline constexpr Ptr<char> weights_keyword{0x20F794};
inline constexpr Ptr<char> fourth_uv_keyword{0x20F79C};
inline constexpr Ptr<char> third_uv_keyword{0x20F7A0};
inline constexpr Ptr<char> second_uv_keyword{0x20F7A4};
inline constexpr Ptr<char> first_uv_keyword{0x20F7A8};
inline constexpr Ptr<char> vertex_colour_keyword{0x20F7AC};
inline constexpr Ptr<char> normal_keyword{0x20F7B4};
inline constexpr Ptr<char> vertex_list_section_name{0x20F7BC};  // also the parts of a morph target
inline constexpr Ptr<char> constant_alpha_keyword{0x20F7C8};
inline constexpr Ptr<char> culling_keyword{0x20F7D4};
inline constexpr Ptr<char> vertex_count_keyword{0x20F7E0};
inline constexpr Ptr<char> triangle_count_keyword{0x20F7EC};
inline constexpr Ptr<char> surface_keyword{0x20F7F8};
inline constexpr Ptr<char> blending_keyword{0x20F804};
inline constexpr Ptr<char> scrolling_keyword{0x20F810};
inline constexpr Ptr<char> clamping_keyword{0x20F818};  // a 0 clamps a texture in one direction
inline constexpr Ptr<char> operations_keyword{0x20F820};
inline constexpr Ptr<char> part_flags_keyword{0x20F82C};
inline constexpr Ptr<char> ignored_part_keyword{0x20F83C};
inline constexpr Ptr<char> part_section_name{0x20F850};
inline constexpr Ptr<char> second_ignored_model_keyword{0x20F85C};
inline constexpr Ptr<char> first_ignored_model_keyword{0x20F868};
inline constexpr Ptr<char> no_collision_keyword{0x20F874};  // of a model or a part
inline constexpr Ptr<char> include_keyword{0x20F884};

/// Weights of each vertex; in a skeleton file the number of nodes.
inline constexpr Ptr<char> bone_count_keyword{0x20F890};

inline constexpr Ptr<char> part_count_keyword{0x20F89C};
inline constexpr Ptr<char> model_section_name{0x20F8A4};

}  // namespace title
