#include "app/home/HomeScreenEventHub.h"

DESCRIBE(R42HomeScreenEventEmitter) {}

bool HomeScreenEventHub::CheckAndAddNewEventCallbackList(std::string_view topic)
{
    if (topic.empty()) return false;
    EventMap.Make(topic);
    return true;
}

void HomeScreenEventHub::FollowTopic(std::string_view topic, Follower follower)
{
    if (CheckAndAddNewEventCallbackList(topic)) EventMap[topic] += std::move(follower);
}

void HomeScreenEventHub::UnFollowTopic(std::string_view topic, const Follower& follower)
{
    if (CheckAndAddNewEventCallbackList(topic)) EventMap[topic] -= follower;
}

void HomeScreenEventHub::EmitEventInTopic(std::string_view topic, const Any& data)
{
    if (!CheckAndAddNewEventCallbackList(topic)) return;
    const Event<const Any&> followers = EventMap[topic]; // a copy: a follower may add a topic, which moves the original
    followers(data);
}
