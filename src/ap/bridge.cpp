// The game's functions, and how items reach it: the saved game knows how many of the server's list it has been given.
#include "ap/bridge.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "ap/catalog.h"
#include "ap/server_packets.h"
#include "kernel/kernel.h"
#include "runtime/log_limit.h"
#include "title/progress/save_record.h"

namespace vexa::ap {
namespace {

std::string environment(const char* name) {
    const char* const value = std::getenv(name);
    return value ? value : "";
}

Bridge& B() {
    static Bridge& bridge = *new Bridge(environment("RECOMP_AP_SERVER"), environment("RECOMP_AP_SLOT"));
    return bridge;  // threads may use it until the program ends
}

bool has_item(const std::string& name) {
    static const bool unlock_all = environment("RECOMP_AP_UNLOCK_ALL").starts_with('1');
    return Cat().items.contains(name) && (unlock_all || B().Has(name));
}

}  // namespace

void Bridge::EnsureInit() {
    if (std::exchange(is_started_, true)) {
        return;
    }
    password_ = ReadPassword();
    pending_ = LoadPending(slot_);
    std::fprintf(stderr, "[AP] %s, slot %s, catalog %s (%zu locations), %zu checks pending\n", server_.c_str(),
                 slot_.c_str(), Cat().version.c_str(), Cat().locations.size(), pending_.size());
    client_.Start(server_);
}

void Bridge::Frame() {
    const std::scoped_lock lock(mutex_);
    EnsureInit();
    for (const NetEvent& event : client_.Drain()) {
        OnEvent(event);
    }
    Save();
}

void Bridge::OnEvent(const NetEvent& event) {
    if (event.kind == NetEvent::Opened) {
        link_ = event.id;
    } else if (event.kind == NetEvent::Closed) {
        if (std::exchange(online_, false)) {
            std::fprintf(stderr, "[AP] disconnected: %s (checks are kept and sent later)\n", event.text.c_str());
        }
    } else if (event.id == link_) {
        try {
            OnPacket(event);
        } catch (const std::exception& fault) {  // fields of another kind than they should be
            static runtime::LogLimit limit(20);
            if (limit.passes()) {
                std::fprintf(stderr, "[AP] %s left out: %s\n", event.cmd.c_str(), fault.what());
            }
        }
    }
}

/// Writes what has changed since the last frame.
void Bridge::Save() {
    if (std::exchange(is_changed_, false)) {
        active_ ? session_.Save() : SavePending(slot_, pending_);
    }
}

void Bridge::End() {
    const std::scoped_lock lock(mutex_);
    Save();
    client_.Stop();
}

bool Bridge::Active() {
    const std::scoped_lock lock(mutex_);
    return active_;
}

/// Where the game goes on in the server's list. A save from elsewhere can't make it skip what was never given.
std::size_t Bridge::NextPosition() const {
    return std::min<std::size_t>(title::saved_game->received_item_count, session_.given.size());
}

void Bridge::NoteGiven() {
    const std::size_t position = NextPosition();
    if (position == session_.given.size()) {
        session_.given.push_back(received_[position]);
        is_changed_ = true;
    }
    title::saved_game->received_item_count = static_cast<u16>(position + 1);
}

bool Bridge::NextItem(ReceivedItem& item) {
    const std::scoped_lock lock(mutex_);
    for (; online_ && NextPosition() < received_.size(); NoteGiven()) {
        const auto name = Cat().item_names.find(received_[NextPosition()]);
        if (name != Cat().item_names.end()) {
            const CatalogItem& known = Cat().items.at(name->second);
            item = {known.kind, known.number};
            return true;
        }
    }
    return false;
}

void Bridge::ItemGiven() {
    const std::scoped_lock lock(mutex_);
    const std::size_t position = NextPosition();
    if (position < received_.size()) {
        NoteGiven();
        std::fprintf(stderr, "[AP] item %s given\n", Cat().item_names.at(received_[position]).c_str());
    }
}

bool Bridge::Has(const std::string& item_name) {
    const std::scoped_lock lock(mutex_);
    const auto item = Cat().items.find(item_name);
    return item != Cat().items.end() && std::ranges::count(session_.given, item->second.id) > 0;
}

SlotOptions Bridge::Options() {
    const std::scoped_lock lock(mutex_);
    return options_;
}

}  // namespace vexa::ap

void vexa_ApInit() {
    using namespace vexa::ap;
    vexa_ap_has = has_item;
    if (environment("RECOMP_AP_SERVER").empty() || environment("RECOMP_AP_SLOT").empty()) {
        return;
    }
    vexa_ap_enabled = [] { return true; };
    vexa_ap_active = [] { return B().Active(); };
    vexa_ap_frame = [] { B().Frame(); };
    vexa_ap_location = [](const std::string& key) { B().Location(key); };
    vexa_ap_known = [](const std::string& key) { return Cat().locations.contains(key); };
    vexa_ap_next_item = [](ReceivedItem& item) { return B().NextItem(item); };
    vexa_ap_item_given = [] { B().ItemGiven(); };
    vexa_ap_tutorial_skip = [] { return B().Options().tutorial_skip; };
    vexa_ap_cards_goal = [] { return B().Options().cards_goal; };
    vexa_ap_goal = [] { B().Goal(); };
    kernel::at_end([] { B().End(); });
}
