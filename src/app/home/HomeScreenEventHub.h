#pragma once
#include "engine/core/Any.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"

// Tells the widgets of the home screen what happens around them, by topic.
class HomeScreenEventHub {
public:
    using Follower = Callback<const Any&>;

    static constexpr std::string_view SHOW_PROFILE_PANEL = "HIDE_PROFILE_PANEL"; // bool: shown
    static constexpr std::string_view SHOW_HOME_SCREEN = "SHOW_HOME_SCREEN";     // bool: it has the focus
    static constexpr std::string_view REVEAL_DAILY_MISSION = "REVEAL_DAILY_MISSION";
    static constexpr std::string_view REVEAL_DAILY_MISSION_FINISH = "REVEAL_DAILY_MISSION_FINISH";
    static constexpr std::string_view SHOW_NORMAL_OFFER_HOME = "SHOW_NORMAL_OFFER_HOME";
    static constexpr std::string_view CHECK_OFFER = "CHECK_OFFER";

    static void FollowTopic(std::string_view topic, Follower follower) { EventMap.Make(topic) += std::move(follower); }
    static void UnFollowTopic(std::string_view topic, const Follower& follower) { EventMap.Make(topic) -= follower; }
    static void EmitEventInTopic(std::string_view topic, const Any& data) { EventMap.Get(topic)(data); }

private:
    static inline Map<std::string, Event<const Any&>> EventMap;
};
