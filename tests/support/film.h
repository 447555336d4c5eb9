// Films for tests, made by the tool that makes the sample's.
#pragma once

#include <string>

/// Options: width, height, pictures a second, seconds. A sun moves from left to right, by an eighth of the picture each
/// eighth of the film.
void make_film(const std::string& path, const std::string& options);

inline constexpr unsigned film_sun = 0xFFF664, film_sky = 0x639EBC, film_sea = 0x16395F;  // 0xRRGGBB
