// Gives the test's title all levels that the player can walk about in, as far as travelling asks for them.
#pragma once

#include "title/game/top_level_state.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

inline void name_levels() {
    using namespace title;
    for (u32 level = Level::day_0; level <= Level::day_6; ++level) {
        const bool is_night = level == Level::night_0 || level == Level::night_1 || level == Level::night_3;
        const Ptr<char> name = heap_new<char>(16);
        std::strcpy(name.get(), is_night ? "night.lev" : "day.lev");
        Ptr<Ptr<char>>{level_names.address}[level] = name;
    }
}
