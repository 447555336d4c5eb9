// Tells the hero's code which room items of a level it can use.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Lets the hero push the parts of rooms aside that have this name. Two lights belong to them.
void script_slider_add_lit(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item);

/// Lets the hero ride up and down on the parts of rooms that have this name.
void script_ride_course_add(Ptr<char> item);

/// Lets the hero search the parts of rooms that have this name, and find an object there.
void script_search_place_add_filled(Ptr<char> item, Ptr<NamedObject> object);

/// The same without an object.
void script_search_place_add(Ptr<char> item);

/// The same without lights.
void script_slider_add(Ptr<char> item);

/// Lets the parts of rooms that have this name act once the hero stands on them. Two lights belong to them.
void script_foothold_add(Ptr<char> first_light, Ptr<char> second_light, Ptr<char> item);

}  // namespace title
