// The program has a catalog of its own; one that lies beside the session files takes its place.
#include "ap/catalog.h"

#include <cstdio>
#include <fstream>
#include <nlohmann/json.hpp>

#include "ap/catalog_text.h"
#include "ap/session_files.h"

namespace ap {
namespace {

using nlohmann::json;

// Only the id must be there: without it, at throws, and the whole catalog is refused.
CatalogItem read_item(const json& entry) {
    CatalogItem item;
    item.id = entry.at("id").get<s64>();
    item.kind = entry.value("kind", "");
    // The number found so far is the default, so absent fields leave it alone: with only "spell":
    // 7 it goes 0, 7, 7. Were several present, the last in this list would win.
    for (const char* const name : {"item", "spell", "card"}) {
        item.number = entry.value(name, item.number);
    }
    // On a const object, [] needs a key that exists, so contains comes first. A null level counts
    // as none.
    if (entry.contains("level") && !entry["level"].is_null()) {
        item.level = entry["level"].get<s32>();
    }
    if (entry.contains("script") && entry["script"].is_string()) {
        item.script = entry["script"];
    }
    return item;
}

Catalog read_best_catalog() {
    bool is_damaged = false;
    const std::filesystem::path path = saves_folder() / "catalog.json";
    if (std::ifstream file(path, std::ios::binary); file) {
        try {
            return read_catalog({std::istreambuf_iterator<char>(file), {}});
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "[AP] %s is no catalog (%s): using the program's own\n", path.c_str(), fault.what());
            is_damaged = true;
        }
    }
    Catalog own = read_catalog(catalog_text);
    own.replaces_damaged_file = is_damaged;
    return own;
}

}  // namespace

Catalog read_catalog(const std::string& text) {
    const json document = json::parse(text);
    Catalog catalog;
    catalog.version = document.at("version");
    catalog.game = document.at("game");
    for (const json& location : document.at("locations")) {
        catalog.locations[location.at("key")] = location.at("id").get<s64>();
    }
    for (const auto& [name, entry] : document.at("items").items()) {
        const CatalogItem item = read_item(entry);
        // Bridge::next_item goes from id to name and on to the item, so both maps are filled
        // together. Of two names with one id, the later stays here.
        catalog.item_names[item.id] = name;
        catalog.items[name] = item;
    }
    return catalog;
}

const Catalog& catalog() {
    // Read once, even when threads ask at the same moment; a changed file counts from the next
    // start.
    static const Catalog catalog = read_best_catalog();
    return catalog;
}

}  // namespace ap
