// The game's functions, and how items reach it: the saved game knows how many of the server's list it has been given.
#include "ap/bridge.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "ap/advice.h"
#include "ap/catalog.h"
#include "ap/server_packets.h"
#include "app/settings_overlay.h"
#include "kernel/kernel.h"
#include "runtime/later_writes.h"
#include "runtime/log_limit.h"
#include "title/progress/save_record.h"

namespace ap {

namespace {

std::string environment(const char* name) {
    const char* const value = std::getenv(name);
    return value ? value : "";
}

Bridge& bridge() {
    static Bridge& bridge = *new Bridge(environment("RECOMP_AP_SERVER"), environment("RECOMP_AP_SLOT"));
    return bridge;  // threads may use it until the program ends
}

bool is_owned(const std::string& name) {
    static const bool unlock_all = environment("RECOMP_AP_UNLOCK_ALL").starts_with('1');
    return catalog().items.contains(name) && (unlock_all || bridge().has_item(name));
}

}  // namespace

void Bridge::ensure_start() {
    if (std::exchange(is_started_, true)) {
        return;
    }
    password_ = read_password();
    session_ = last_session(slot_);
    pending_ = load_pending(slot_);
    std::fprintf(stderr, "[AP] %s, slot %s, catalog %s (%zu locations), %zu checks pending\n", server_.c_str(),
                 slot_.c_str(), catalog().version.c_str(), catalog().locations.size(), pending_.size());
    client_.start(server_, !password_.empty());
}

void Bridge::connect() {
    const std::scoped_lock lock(mutex_);
    ensure_start();
}

void Bridge::end_frame() {
    const std::scoped_lock lock(mutex_);
    for (const NetEvent& event : client_.drain()) {
        on_event(event);
    }
    if (std::exchange(list_has_changed_, false)) {  // once for all packets: a server may send thousands
        find_new_items();
    }
    save();
}

void Bridge::on_event(const NetEvent& event) {
    if (event.kind == NetEvent::Opened) {
        link_ = event.id;
    } else if (event.kind == NetEvent::Closed) {
        if (std::exchange(online_, false)) {
            std::fprintf(stderr, "[AP] disconnected: %s (checks are kept and sent later)\n", event.text.c_str());
        }
    } else if (event.kind == NetEvent::Failed) {
        advise(event.text);
    } else if (event.id == link_) {
        try {
            on_packet(event);
        } catch (const std::exception& fault) {  // fields of another kind than they should be
            static runtime::LogLimit limit(20);
            if (limit.passes()) {
                std::fprintf(stderr, "[AP] %s left out: %s\n", event.cmd.c_str(), fault.what());
            }
        }
    }
}

/// Tells the player what he has to put right; empty when nothing is wrong any more.
void Bridge::advise(const std::string& advice) {
    if (advice_ != advice) {
        advice_ = advice;
        app::show_notice(advice);
    }
}

/// Has what has changed since the last time written, without holding up the picture. What the disk does not take waits
/// for the next change, or for the end. So does all that changes while it writes: thousands of items may come at once.
void Bridge::save() {
    if (is_writing_ || !std::exchange(is_changed_, false)) {
        return;
    }
    is_writing_ = true;
    runtime::write_later([this, session = session_, pending = pending_] {
        const bool session_is_kept = session.slot.empty() || session.save();
        // Checks that waited for their session stay in their own file until that has them.
        const bool may_write = session_is_kept || !pending.empty();
        const bool is_kept = may_write && save_pending(slot_, pending) && session_is_kept;
        if (is_kept_.exchange(is_kept) && !is_kept) {
            app::show_notice(advice::cannot_save);
        }
        is_writing_ = false;
    });
}

/// Waits for the disk. A menu may ask something meanwhile, and the settings are only written once it is drawn.
void Bridge::finish_saving() {
    mutex_.unlock();
    runtime::finish_writing();
    mutex_.lock();
}

void Bridge::end() {
    const std::scoped_lock lock(mutex_);
    finish_saving();
    is_changed_ |= !is_kept_;
    save();
    client_.stop();
    finish_saving();
}

bool Bridge::is_active() {
    const std::scoped_lock lock(mutex_);
    return active_;
}

/// What the session was given after the game was saved comes first, then what is new.
std::optional<s64> Bridge::next_item_id() const {
    const std::size_t position = title::saved_game->received_item_count;
    if (!active_) {
        return {};  // the session may belong to another room
    }
    if (position < session_.given.size()) {
        return session_.given[position];
    }
    return online_ && !new_items_.empty() ? std::optional(new_items_.front()) : std::nullopt;
}

void Bridge::note_given() {
    // A save from elsewhere can't make the game skip what was never given.
    const std::size_t position = std::min<std::size_t>(title::saved_game->received_item_count, session_.given.size());
    if (position == session_.given.size()) {
        session_.given.push_back(new_items_.front());
        new_items_.pop_front();
        is_changed_ = true;
    }
    title::saved_game->received_item_count = static_cast<u16>(position + 1);
}

bool Bridge::next_item(ReceivedItem& item) {
    const std::scoped_lock lock(mutex_);
    for (std::optional<s64> id; (id = next_item_id()); note_given()) {
        const auto name = catalog().item_names.find(*id);
        if (name != catalog().item_names.end()) {
            const CatalogItem& known = catalog().items.at(name->second);
            item = {known.kind, known.number};
            return true;
        }
    }
    return false;
}

void Bridge::note_item_given() {
    const std::scoped_lock lock(mutex_);
    if (const std::optional<s64> id = next_item_id()) {
        note_given();
        std::fprintf(stderr, "[AP] item %s given\n", catalog().item_names.at(*id).c_str());
    }
}

bool Bridge::is_checked(const std::string& key) {
    const std::scoped_lock lock(mutex_);
    const auto location = catalog().locations.find(key);
    return location != catalog().locations.end() && session_.checked.contains(location->second);
}

bool Bridge::has_item(const std::string& item_name) {
    const std::scoped_lock lock(mutex_);
    const auto item = catalog().items.find(item_name);
    return active_ && item != catalog().items.end() &&
           (std::ranges::count(session_.given, item->second.id) > 0 ||
            std::ranges::count(new_items_, item->second.id) > 0);
}

std::string Bridge::current_advice() {
    const std::scoped_lock lock(mutex_);
    return advice_;
}

SlotOptions Bridge::options() {
    const std::scoped_lock lock(mutex_);
    return options_;
}

void start_client() {
    has_item = is_owned;
    const bool has_server = !environment("RECOMP_AP_SERVER").empty(), has_slot = !environment("RECOMP_AP_SLOT").empty();
    if (has_server != has_slot) {
        app::show_notice(advice::half_address);
    }
    if (!has_server || !has_slot) {
        return;
    }
    app::multiworld_is_enabled = [] { return true; };
    app::multiworld_is_active = [] { return bridge().is_active(); };
    app::multiworld_advice = [] { return bridge().current_advice(); };
    connect = [] { bridge().connect(); };
    end_frame = [] { bridge().end_frame(); };
    report_check = [](const std::string& key) { bridge().report_check(key); };
    is_checked = [](const std::string& key) { return bridge().is_checked(key); };
    is_known = [](const std::string& key) { return catalog().locations.contains(key); };
    next_item = [](ReceivedItem& item) { return bridge().next_item(item); };
    note_item_given = [] { bridge().note_item_given(); };
    tutorial_is_skipped = [] { return bridge().options().tutorial_skip; };
    cards_goal = [] { return bridge().options().cards_goal; };
    report_goal = [] { bridge().report_goal(); };
    kernel::at_end([] { bridge().end(); });
}

}  // namespace ap
