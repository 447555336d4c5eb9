// Definition files: what the parser makes of their lines, and whom it tells.
#include "title/files/grammar_parser.h"

#include "support/disc_test.h"

using namespace title;

namespace {

// Global because handlers are plain functions that get no test object. parse() clears it before
// each file.
std::string told;  // what the handlers were told

// Returns its parent's address plus one, so numbers show the depth: the file's 7 gives a shop 8,
// and a shelf in it 9. These are no real addresses, and nothing may read from them.
Ptr<void> open_shop(Ptr<void> parent) {
    told += "[" + std::to_string(parent.address);
    return parent + 1;
}
GUEST_FUNCTION(sub_001EC900, open_shop);

void close_shop(Ptr<void> shop) {
    told += std::to_string(shop.address) + "]";
}
GUEST_FUNCTION(sub_001EC910, close_shop);

void sell(Ptr<void> shop, GrammarArguments arguments) {
    told += std::to_string(shop.address) + ":";
    // A null pointer ends the arguments, while an empty argument is a pointer to an empty text and
    // is told as "<>".
    for (; *arguments; ++arguments) {
        told += "<" + std::string(arguments->get()) + ">";
    }
}
GUEST_FUNCTION(sub_001EC920, sell);

// The grammar has a shop with a shelf inside it. The shelf has no closing handler and "Keep" has
// no handler at all, so the parser must accept null for both.
class GrammarParserTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        blocks_before = heap()->block_count;
        shop = grammar_section_add(nullptr, GuestText("Shop"), open_shop, close_shop);
        const auto shelf = grammar_section_add(shop, GuestText("Shelf"), open_shop, nullptr);
        grammar_keyword_add(shop, GuestText("Sell"), sell);
        grammar_keyword_add(shelf, GuestText("Sell"), sell);
        grammar_keyword_add(shelf, GuestText("Keep"), nullptr);
    }

    /// What the handlers are told of a file with these lines inside a shop.
    std::string parse(const std::string& lines) {
        told.clear();
        write("data/shop.txt", "Shop\r\n{\r\n" + lines + "\r\n}");
        grammar_parse_file(GuestText("data/shop.txt"), Ptr<void>{7});
        return told;
    }

    u32 blocks_before = 0;
    Ptr<GrammarSection> shop;
};

TEST_F(GrammarParserTest, TellsHandlersWhatLinesSay) {
    // With "sell(" and ")" 1017 letters make a line of 1023, the longest that is read here; one
    // more and the line is dropped. 126 commas and one more make 128 arguments, which are too
    // many. In both cases the next line must work again.
    const std::string long_text(1017, 'x'), many_commas(126, ',');
    const struct {
        std::string lines, calls;
    } cases[] = {
        {"", ""},
        {"\t SE ll (a, b c ,d)", "8:<a><b c><d>"},
        {"sell()", "8:<>"},
        {"sell\r}", ""},
        {"sell({a, (b)} , {c})\rsell({d)", "8:<a, (b)><c>8:<d>"},
        {"sell(\ta,,b) // a remark", "8:<\ta><><b>"},
        {"// sell(a)\r{ sell(b)\rbuy(c)", ""},
        {"sell(a)\n\r\nsell(b)", "8:<a>8:<b>"},
        {"shelf\r{\rsell(a)\rkeep(b)\r}\rsell(c)", "[89:<a>8:<c>"},
        {"cellar\r{\rsell(a)\rshelf\r{\r}\r}\rsell(b)", "8:<b>"},
        {"cellar\rsell(a)\r}\rsell(b)", "8:<b>"},
        {"sell(" + long_text + ")", "8:<" + long_text + ">"},
        {"sell(" + long_text + "x)\rsell(a)", "8:<a>"},
        {"sell(" + many_commas + ",)\rsell(a)", "8:<a>"},
    };
    // An unknown section is skipped up to its closing brace with all inside, even a known "shelf",
    // and even if its opening brace is missing.
    for (const auto& [lines, calls] : cases) {
        EXPECT_EQ(parse(lines), "[7" + calls + "8]") << lines;
    }
    // The second brace has nothing left to close and is ignored, "sell" means nothing outside a
    // shop, and the new shop opens as usual.
    EXPECT_EQ(parse("}\r}\rsell(a)\rshop\r{"), "[78][78]") << "the file closes more than it opens";
}

TEST_F(GrammarParserTest, AFileOfOneSectionIsFinishedWhereItIsCutOff) {
    told.clear();
    // The first shelf is not the section asked for and is passed over. At the end of the text the
    // open shop still gets its closing call, hence the "8]".
    write("data/shop.txt", "Shelf\r{\rsell(a)\r}\rShop\r{\rShelf\r{\rsell(b)\r");
    grammar_parse_section(GuestText("data/shop.txt"), shop, Ptr<void>{7});
    EXPECT_EQ(told, "[7[89:<b>8]");
}

TEST_F(GrammarParserTest, FreesSectionsWithAllBelow) {
    // The place where the parser keeps its outermost section; destroying that section must set it
    // to null.
    Ptr<Ptr<GrammarSection>> root{0x373CE8};
    const auto garden = grammar_section_add(nullptr, GuestText("GARDEN"), nullptr, nullptr);
    EXPECT_EQ(grammar_section_find(*root, GuestText("garden")), garden);
    grammar_section_destroy(shop);
    EXPECT_FALSE(grammar_section_find(*root, GuestText("shop")));
    EXPECT_EQ(parse("sell(a)"), "");
    grammar_section_destroy(*root);
    EXPECT_FALSE(*root);
    // Only the shop and then the root were destroyed by hand, so the shelf, the garden and all
    // keywords must have gone with them.
    EXPECT_EQ(heap()->block_count, blocks_before);
    EXPECT_EQ(parse("sell(a)"), "");
}

}  // namespace
