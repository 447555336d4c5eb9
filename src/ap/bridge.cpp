// The game's functions, and how items reach it: the saved game knows how many of the server's list it has been given.
#include "ap/bridge.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "ap/catalog.h"
#include "ap/server_packets.h"
#include "app/settings_overlay.h"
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
    session_ = LastSession(slot_);
    pending_ = LoadPending(slot_);
    std::fprintf(stderr, "[AP] %s, slot %s, catalog %s (%zu locations), %zu checks pending\n", server_.c_str(),
                 slot_.c_str(), Cat().version.c_str(), Cat().locations.size(), pending_.size());
    client_.Start(server_, !password_.empty());
}

void Bridge::Frame() {
    const std::scoped_lock lock(mutex_);
    EnsureInit();
    for (const NetEvent& event : client_.Drain()) {
        OnEvent(event);
    }
    if (std::exchange(list_has_changed_, false)) {  // once for all packets: a server may send thousands
        FindNewItems();
    }
}

void Bridge::EndFrame() {
    const std::scoped_lock lock(mutex_);
    Save();
}

void Bridge::OnEvent(const NetEvent& event) {
    if (event.kind == NetEvent::Opened) {
        link_ = event.id;
    } else if (event.kind == NetEvent::Closed) {
        if (std::exchange(online_, false)) {
            std::fprintf(stderr, "[AP] disconnected: %s (checks are kept and sent later)\n", event.text.c_str());
        }
    } else if (event.kind == NetEvent::Failed) {
        Advise(event.text);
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

/// Tells the player what keeps him out, or that nothing does any more.
void Bridge::Advise(const std::string& advice) {
    if (advice_ != advice) {
        advice_ = advice;
        app::ShowNotice(advice);
    }
}

/// Writes what has changed since the last time.
void Bridge::Save() {
    if (!std::exchange(is_changed_, false)) {
        return;
    }
    if (!session_.slot.empty()) {
        session_.Save();
    }
    if (!active_) {
        SavePending(slot_, pending_);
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

/// What the session was given after the game was saved comes first, then what is new.
std::optional<s64> Bridge::NextItemId() const {
    const std::size_t position = title::saved_game->received_item_count;
    if (!active_) {
        return {};  // the session may belong to another room
    }
    if (position < session_.given.size()) {
        return session_.given[position];
    }
    return online_ && !new_items_.empty() ? std::optional(new_items_.front()) : std::nullopt;
}

void Bridge::NoteGiven() {
    // A save from elsewhere can't make the game skip what was never given.
    const std::size_t position = std::min<std::size_t>(title::saved_game->received_item_count, session_.given.size());
    if (position == session_.given.size()) {
        session_.given.push_back(new_items_.front());
        new_items_.pop_front();
        is_changed_ = true;
    }
    title::saved_game->received_item_count = static_cast<u16>(position + 1);
}

bool Bridge::NextItem(ReceivedItem& item) {
    const std::scoped_lock lock(mutex_);
    for (std::optional<s64> id; (id = NextItemId()); NoteGiven()) {
        const auto name = Cat().item_names.find(*id);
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
    if (const std::optional<s64> id = NextItemId()) {
        NoteGiven();
        std::fprintf(stderr, "[AP] item %s given\n", Cat().item_names.at(*id).c_str());
    }
}

bool Bridge::Checked(const std::string& key) {
    const std::scoped_lock lock(mutex_);
    const auto location = Cat().locations.find(key);
    return location != Cat().locations.end() && session_.checked.contains(location->second);
}

bool Bridge::Has(const std::string& item_name) {
    const std::scoped_lock lock(mutex_);
    const auto item = Cat().items.find(item_name);
    return active_ && item != Cat().items.end() && std::ranges::count(session_.given, item->second.id) > 0;
}

std::string Bridge::CurrentAdvice() {
    const std::scoped_lock lock(mutex_);
    return advice_;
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
    vexa_ap_advice = [] { return B().CurrentAdvice(); };
    vexa_ap_frame = [] { B().Frame(); };
    vexa_ap_save = [] { B().EndFrame(); };
    vexa_ap_location = [](const std::string& key) { B().Location(key); };
    vexa_ap_checked = [](const std::string& key) { return B().Checked(key); };
    vexa_ap_known = [](const std::string& key) { return Cat().locations.contains(key); };
    vexa_ap_next_item = [](ReceivedItem& item) { return B().NextItem(item); };
    vexa_ap_item_given = [] { B().ItemGiven(); };
    vexa_ap_tutorial_skip = [] { return B().Options().tutorial_skip; };
    vexa_ap_cards_goal = [] { return B().Options().cards_goal; };
    vexa_ap_goal = [] { B().Goal(); };
    kernel::at_end([] { B().End(); });
}
