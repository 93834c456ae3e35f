#pragma once
#include "engine/core/Any.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/scene/Component.h"

// Tells the widgets of the home screen what happens around them. Each topic is an Event, found by its name.
class HomeScreenEventHub {
public:
    using Follower = Callback<const Any&>;

    static constexpr std::string_view SHOW_PROFILE_PANEL = "HIDE_PROFILE_PANEL"; // bool: shown
    static constexpr std::string_view SHOW_HOME_SCREEN = "SHOW_HOME_SCREEN";     // bool: it has the focus
    static constexpr std::string_view REVEAL_DAILY_MISSION = "REVEAL_DAILY_MISSION";
    static constexpr std::string_view REVEAL_DAILY_MISSION_FINISH = "REVEAL_DAILY_MISSION_FINISH"; // true
    static constexpr std::string_view SHOW_NORMAL_OFFER_HOME = "SHOW_NORMAL_OFFER_HOME";
    static constexpr std::string_view CHECK_OFFER = "CHECK_OFFER";

    static bool CheckAndAddNewEventCallbackList(std::string_view topic); // false for an empty name
    static void FollowTopic(std::string_view topic, Follower follower);
    static void UnFollowTopic(std::string_view topic, const Follower& follower);
    static void EmitEventInTopic(std::string_view topic, const Any& data);

private:
    static inline Map<std::string, Event<const Any&>> EventMap;
};

// Stands in templates; it does nothing any more.
class R42HomeScreenEventEmitter : public Component {
    COMPONENT(R42HomeScreenEventEmitter, Component)
};
