// Speaks with the multiworld server. The server is not trusted: a field of a wrong kind throws, and the packet is left
// out.
#include "ap/server_packets.h"

#include <algorithm>
#include <cstdio>
#include <limits>
#include <map>
#include <set>
#include <stdexcept>
#include <utility>

#include "ap/advice.h"
#include "ap/catalog.h"

namespace ap {
namespace {

using nlohmann::json;

constexpr std::size_t most_items = (1 << 14) - 1;  // as many as a saved game can count

s64 read_number(const json& object, const char* name) {
    const json number = object.value(name, json(0));
    return number.is_number_integer() ? number.get<s64>()
                                      : throw std::invalid_argument(std::string(name) + " is no whole number");
}

/// Options may be written in several ways, and none of them stops the game.
SlotOptions read_options(const json& data) {
    SlotOptions options;
    if (const auto skip = data.find("tutorial_skip"); skip != data.end()) {
        options.tutorial_skip = *skip != json(false) && *skip != json(0);
    }
    const auto goal = data.find("goal"), cards = data.find("cards_goal");
    if (goal != data.end() && *goal == "wizard_cards" && cards != data.end() && cards->is_number_integer()) {
        options.cards_goal = static_cast<s32>(std::clamp<s64>(cards->get<s64>(), 0, std::numeric_limits<s32>::max()));
    }
    return options;
}

/// What the player can do when the server refuses him.
const char* advice_for(const std::string& errors) {
    constexpr struct {
        const char* error;
        const char* advice;
    } cases[] = {
        {"InvalidPassword", advice::wrong_password},
        {"InvalidSlot", advice::wrong_slot},
        {"InvalidGame", advice::wrong_game},
    };
    for (const auto& [error, advice] : cases) {
        if (errors.find(error) != errors.npos) {
            return advice;
        }
    }
    return advice::refused;
}

/// Whether checks are left to the player that our catalog lacks: whatever he finds, he could not make them.
bool has_unknown_checks(const json& packet) {
    std::set<s64> known;
    for (const auto& [key, id] : catalog().locations) {
        known.insert(id);
    }
    const json missing = packet.value("missing_locations", json());
    return std::ranges::any_of(
        missing, [&](const json& id) { return id.is_number_integer() && !known.contains(id.get<s64>()); });
}

/// What the player can do about a catalog that does not fit his slot.
const char* advice_for_catalog(const char* usual_advice) {
    return catalog().replaces_damaged_file ? advice::damaged_catalog : usual_advice;
}

/// Makes a text of the server fit for the log.
std::string printable(const std::string& text) {
    constexpr std::size_t longest = 200;
    std::string result = text.substr(0, longest);
    std::ranges::replace_if(
        result, [](char c) { return c < ' ' || c > '~'; }, '?');
    return result;
}

}  // namespace

void Bridge::on_packet(const NetEvent& event) {
    if (event.cmd == "RoomInfo") {
        log_in(event.packet);
    } else if (event.cmd == "Connected" && !online_) {  // once for each connection, since it writes files
        begin(event.packet);
    } else if (event.cmd == "ConnectionRefused") {
        const std::string errors = event.packet.value("errors", json::array()).dump(-1, ' ', true);
        std::fprintf(stderr, "[AP] connection refused: %s\n", printable(errors).c_str());
        advise(advice_for(errors));
        client_.request_stop();
    } else if (event.cmd == "ReceivedItems") {
        receive(event.packet);
    }
}

void Bridge::log_in(const json& packet) {
    constexpr int all_items = 7;  // from other worlds, from the own one, and those of the start
    seed_name_ = packet.value("seed_name", "");
    const json version = {{"class", "Version"}, {"major", 0}, {"minor", 6}, {"build", 8}};
    const json connect = {{"cmd", "Connect"},      {"game", catalog().game},  {"name", slot_},
                          {"password", password_}, {"uuid", "vexa-" + slot_}, {"items_handling", all_items},
                          {"tags", json::array()}, {"slot_data", true},       {"version", version}};
    client_.send(link_, json::array({connect}));
}

/// Whether the slot was made from our catalog. If not, the numbers of its checks and items mean something else.
bool Bridge::has_catalog_of(const json& slot_data) {
    const std::string version = slot_data.value("catalog", "");
    if (version == catalog().version) {
        return true;
    }
    std::fprintf(stderr, "[AP] slot built from catalog %s, this game has %s: not playing it\n",
                 printable(version).c_str(), catalog().version.c_str());
    advise(advice_for_catalog(advice::wrong_catalog));
    return false;
}

/// Leaves the last session, and goes on with that of the room or begins it.
void Bridge::change_session() {
    finish_saving();
    save();
    finish_saving();  // the room's own file may be among them
    const bool has_won_before = session_.slot.empty() && session_.has_won;
    session_ = {seed_name_, slot_, {}, {}, has_won_before};
    session_.load();
}

/// The server has accepted the slot.
void Bridge::begin(const json& packet) {
    const json data = packet.value("slot_data", json::object());
    if (!has_catalog_of(data)) {
        client_.request_stop();
        return;
    }
    options_ = read_options(data);
    if (session_.slot.empty() || session_.seed != seed_name_) {
        change_session();
    }
    session_.checked.insert(pending_.begin(), pending_.end());
    pending_.clear();
    is_changed_ = true;
    active_ = online_ = true;
    advise(has_unknown_checks(packet) ? advice_for_catalog(advice::missing_catalog) : "");
    received_.clear();
    new_items_.clear();
    std::fprintf(stderr, "[AP] connected: seed %s, %zu checks made, %zu items given\n", printable(seed_name_).c_str(),
                 session_.checked.size(), session_.given.size());

    if (!session_.checked.empty()) {
        send({{"cmd", "LocationChecks"}, {"locations", session_.checked}});
    }
    if (session_.has_won) {
        send_goal();  // once more, in case that it was lost or the server has forgotten it
    }
}

/// Takes a part of the server's list of items, which begins anew or goes on where the last part ended.
void Bridge::receive(const json& packet) {
    const s64 index = read_number(packet, "index");
    std::vector<s64> ids;
    for (const json& item : packet.value("items", json::array())) {
        ids.push_back(read_number(item, "item"));
    }
    if (index == 0) {
        received_.clear();
    } else if (index != std::ssize(received_)) {
        send({{"cmd", "Sync"}});
        return;
    }
    ids.resize(std::min(ids.size(), most_items - received_.size()));
    received_.insert(received_.end(), ids.begin(), ids.end());
    list_has_changed_ = true;
}

/// Counts how often the session has been given each item. The places on the list say nothing: a server that has crashed
/// begins it anew from its last save.
void Bridge::find_new_items() {
    std::map<s64, u32> given;
    for (const s64 id : session_.given) {
        ++given[id];
    }
    new_items_.clear();
    for (const s64 id : received_) {
        if (u32& count = given[id]; count > 0) {
            --count;
        } else if (session_.given.size() + new_items_.size() < most_items) {
            new_items_.push_back(id);
        }
    }
}

void Bridge::report_check(const std::string& key) {
    const std::scoped_lock lock(mutex_);
    ensure_start();
    const auto location = catalog().locations.find(key);
    if (location == catalog().locations.end()) {
        return;
    }
    const s64 id = location->second;
    const bool is_new = active_ ? session_.checked.insert(id).second : std::ranges::count(pending_, id) == 0;
    if (!is_new) {
        return;
    }
    is_changed_ = true;
    if (!active_) {
        pending_.push_back(id);
    }
    std::fprintf(stderr, "[AP] check %s (%lld)%s\n", key.c_str(), static_cast<long long>(id),
                 active_ ? "" : ", kept until a slot is connected");
    send({{"cmd", "LocationChecks"}, {"locations", json::array({id})}});
}

void Bridge::report_goal() {
    const std::scoped_lock lock(mutex_);
    ensure_start();
    if (!std::exchange(session_.has_won, true)) {
        std::fputs("[AP] goal done\n", stderr);
        is_changed_ = true;
        send_goal();
    }
}

void Bridge::send_goal() {
    constexpr int goal_reached = 30;
    send({{"cmd", "StatusUpdate"}, {"status", goal_reached}});
}

/// Sends a command to a room that has accepted the slot. Others hear of everything once they do.
void Bridge::send(const json& command) {
    if (online_) {
        client_.send(link_, json::array({command}));
    }
}

}  // namespace ap
