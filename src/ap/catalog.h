// The fixed list of all checks and items that the game and the multiworld server share.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "guest/types.h"

namespace ap {

struct CatalogItem {
    s64 id = 0;
    std::string kind;          // ReceivedItem lists them
    s32 number = 0;            // of the card, spell or quest item
    std::optional<s32> level;  // that a pass or dungeon item opens
    std::string script;        // that begins a dungeon there; empty for none
};

struct Catalog {
    std::string version;                       // a slot can only be played when it was made from the same one
    std::string game;                          // its name on the server
    std::map<std::string, s64> locations;      // ids by their keys, such as "cards:12"
    std::map<s64, std::string> item_names;     // by their ids
    std::map<std::string, CatalogItem> items;  // by their names
    bool replaces_damaged_file = false;        // the player's own could not be read
};

/// Reads a catalog from its JSON; throws when that is none.
Catalog read_catalog(const std::string& text);

/// The catalog, read on first use. Any thread may ask for it.
const Catalog& catalog();

}  // namespace ap
