// Runs the tool.
#include "support/film.h"

#include <gtest/gtest.h>

#include <cstdlib>

void make_film(const std::string& path, const std::string& options) {
    ASSERT_EQ(std::system(("'" MAKE_FILM "' '" + path + "' " + options).c_str()), 0);
}
