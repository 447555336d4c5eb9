// Tells the hero's code which room items of a level it can use.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Adds two named lights and appends every room item of the third name with them to hero list 3.
void script_slider_add_lit(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item);

/// Appends every room item of that name to hero list 1.
void script_ride_course_add(Ptr<char> item);

/// Appends every room item of that name with an object to hero list 2.
void script_search_place_add_filled(Ptr<char> item, Ptr<NamedObject> object);

/// Appends every room item of that name without an object to hero list 2.
void script_search_place_add(Ptr<char> item);

/// Appends every room item of that name without lights to hero list 3.
void script_slider_add(Ptr<char> item);

/// Adds two named lights and appends every room item of the third name with them to hero list 4.
void script_foothold_add(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item);

}  // namespace title
