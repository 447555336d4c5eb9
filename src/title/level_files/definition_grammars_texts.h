// The texts of the image that definition_grammars reads.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/skeleton_file.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> fourth_kind_word{0x203D64};   // kind 3 of a parameter: three floats
inline constexpr Ptr<char> third_kind_word{0x203D6C};    // kind 2 of a parameter: four words
inline constexpr Ptr<char> text_kind_word{0x203D74};     // kind 1 of a parameter
inline constexpr Ptr<char> number_kind_word{0x203D7C};   // kind 0 of a parameter
inline constexpr Ptr<char> parameter_keyword{0x204318};  // of a link, and of an event type
inline constexpr Ptr<char> event_section_name{0x204328};

/// Event type of a link, shape of a volume; also the name of a property.
inline constexpr Ptr<char> type_keyword{0x204FF4};

inline constexpr Ptr<char> own_value_word{0x20D908};     // each object has its own value
inline constexpr Ptr<char> shared_value_word{0x20D910};  // all objects of the type share the value

/// Section of a child object; keyword of a link's target; kind 8 of a parameter.
inline constexpr Ptr<char> object_word{0x20D918};

inline constexpr Ptr<char> path_section_name{0x20D920};    // also kind 6 of a parameter
inline constexpr Ptr<char> script_section_name{0x20D928};  // also keyword of a link's script and kind 4 of a parameter
inline constexpr Ptr<char> attach_point_keyword{0x20D94C};
inline constexpr Ptr<char> child_file_keyword{0x20D958};
inline constexpr Ptr<char> child_name_keyword{0x20D964};
inline constexpr Ptr<char> rotation_keyword{0x20D970};  // three angles
inline constexpr Ptr<char> size_keyword{0x20D97C};      // half sizes of a volume, bounds of a level object
inline constexpr Ptr<char> volume_name_keyword{0x20D988};
inline constexpr Ptr<char> path_point_keyword{0x20D994};
inline constexpr Ptr<char> path_point_count_keyword{0x20D99C};
inline constexpr Ptr<char> closed_path_keyword{0x20D9A4};
inline constexpr Ptr<char> path_name_keyword{0x20D9AC};
inline constexpr Ptr<char> link_name_keyword{0x20D9B8};
inline constexpr Ptr<char> instruction_keyword{0x20D9C4};       // one line of script text
inline constexpr Ptr<char> script_parameter_keyword{0x20D9CC};  // number and kind
inline constexpr Ptr<char> instruction_count_keyword{0x20D9D8};
inline constexpr Ptr<char> script_name_keyword{0x20D9E0};

/// In a type: name, scope, kind and value; in a child: name and value.
inline constexpr Ptr<char> property_keyword{0x20D9EC};

inline constexpr Ptr<char> child_count_keyword{0x20D9F8};
inline constexpr Ptr<char> link_count_keyword{0x20DA08};
inline constexpr Ptr<char> script_count_keyword{0x20DA10};
inline constexpr Ptr<char> path_count_keyword{0x20DA18};
inline constexpr Ptr<char> property_count_keyword{0x20DA20};
inline constexpr Ptr<char> volume_section_name{0x20DA28};  // also kind 7 of a parameter
inline constexpr Ptr<char> object_type_section_name{0x20DA30};
inline constexpr Ptr<char> object_type_extension{0x20DA38};  // without the dot
inline constexpr Ptr<char> part_point_count_keyword{0x20DF18};
inline constexpr Ptr<char> polygon_section_name{0x20DF20};
inline constexpr Ptr<char> object_flag_158_2_keyword{0x20DF28};  // what it means is not known
inline constexpr Ptr<char> object_flag_158_0_keyword{0x20DF38};  // what it means is not known
inline constexpr Ptr<char> object_flag_157_0_keyword{0x20DF64};  // what it means is not known
inline constexpr Ptr<char> object_flag_156_7_keyword{0x20DF74};  // what it means is not known
inline constexpr Ptr<char> variant_track_keyword{0x20DF80};      // the object picks its material variant frame by frame
inline constexpr Ptr<char> pivot_keyword{0x20DF90};
inline constexpr Ptr<char> third_text_keyword{0x20DFA0};  // what it means is not known
inline constexpr Ptr<char> level_section_name{0x20DFB4};  // twice in a file: for the file and for each object

}  // namespace title
