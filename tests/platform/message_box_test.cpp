// What message boxes make of long texts.
#include "platform/message_box.h"

#include <gtest/gtest.h>

// Checks that texts break between words: 39 + 1 + 40 = 80 characters still share a line, and a
// longer word stays whole.
TEST(MessageBox, LongTextsAreBrokenIntoLines) {
    const std::string word(39, 'a'), path(100, '/');
    EXPECT_EQ(platform::broken_into_lines(word + " " + word + "e " + word + "\nnext " + path + " end"),
              word + " " + word + "e\n" + word + "\nnext\n" + path + "\nend");
    EXPECT_EQ(platform::broken_into_lines(""), "");
}
