// Leaves out the logo movies at the start, if the player wants that.
#include <cstdio>
#include <string>

#include "app/settings.h"
#include "title/cutscenes/movie_player.h"
#include "title/system/text_compare.h"

namespace title {

static bool is_logo(Ptr<char> path) {
    const GuestText name_begin("movies/qz_"), name("movies/splashkv.thp");
    return text_compare_start(path, name_begin, 10) == 0 || text_equals(path, name);
}

GUEST_FUNCTION(sub_00164450, movie_player_play);
void movie_player_play(Ptr<char> path, u32 unused, s32 mode, Callback<bool()> callback) {
    static std::string first_left_out;  // since the last other movie
    if (!app::settings().intro_skip || !is_logo(path)) {
        first_left_out.clear();
        return movie_player_play_unhooked(path, unused, mode, callback);
    }
    const std::string logo = &*path;
    std::fprintf(stderr, "[XMV] %s left out (intro_skip)\n", logo.c_str());
    // Behind an idle main menu movies follow one another until the callback ends that: here, when all are logos.
    if (first_left_out == logo) {
        movie_player_do_without(callback);
    } else if (first_left_out.empty()) {
        first_left_out = logo;
    }
}

}  // namespace title
