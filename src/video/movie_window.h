// Plays a movie that the title opens also in a window of its own, while the title goes on.
#pragma once

#include <string>

namespace video {

/// Begins to play the file and returns 0; -1 when another movie plays.
int play_file(const std::string& path);

/// Also while the last movie is being put away.
bool is_playing();

/// From now on movies play when the title opens them, as long as RECOMP_FMV_HOST is set. A title that ends by itself
/// waits for its last movie.
void watch_for_movies();

}  // namespace video
