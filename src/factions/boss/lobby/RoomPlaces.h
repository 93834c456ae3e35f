#pragma once
#include "engine/core/List.h"
#include "engine/scene/SceneObject.h"
#include "factions/boss/lobby/FBRoomData_R53.h"

// The four places of a room, on its card and inside it, in the order in which they are seen. A member keeps the same one while others come
// and go; only their order changes. Each place tells in `data` whom it shows.
namespace RoomPlaces {

template <class Place>
Ref<Place> Find(const List<Ref<Place>>& places, std::string_view userId)
{
    return places.Find([&](const Ref<Place>& place) { return place->data && place->data->ID == userId; });
}

template <class Place>
void Move(List<Ref<Place>>& places, const Ref<Place>& place, int to)
{
    places.Remove(place);
    places.Insert(size_t(std::min(to, places.Count())), place);
    place->GetObject().SetSiblingIndex(to);
}

// The one of a member, moved to where he stands in the room. A newcomer gets the first one that nobody has; there may be none.
template <class Place>
Ref<Place> Take(List<Ref<Place>>& places, const FBRoomData_R53& room, std::string_view userId)
{
    Ref<Place> found = Find(places, userId);
    if (!found) found = places.Find([&](const Ref<Place>& place) { return !place->data || !room.IsUserJoined(place->data->ID); });
    int index = 0;
    for (const auto& [id, member] : room.slotsData) {
        if (id == userId) break;
        ++index;
    }
    if (found) Move(places, found, index);
    return found;
}

// Calls show(place, member) for all four, without a member for free ones.
template <class Place, class Show>
void ShowAll(List<Ref<Place>>& places, const FBRoomData_R53& room, Show show)
{
    for (const auto& [id, member] : room.slotsData)
        if (const Ref<Place> place = Take(places, room, id)) show(place, member);
    for (int place = room.slotsData.Count(); place < places.Count(); ++place) show(places[size_t(place)], nullptr);
}

} // namespace RoomPlaces
