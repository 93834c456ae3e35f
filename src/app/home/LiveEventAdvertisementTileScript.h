#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class LimitedTimeEventItem;
class MiniTimer;
class Text;
class Value;

// The tile of an event in a strip, and the search for the events that deserve one.
enum class AdvertisedTo { Everybody, Vips };

class LiveEventAdvertisementTileScript : public Component {
    COMPONENT(LiveEventAdvertisementTileScript, Component)
public:
    using Items = List<Ptr<LimitedTimeEventItem>>;
    static constexpr const char* kTemplate = "Prefabs/Home/EventTile";

    void Populate(const Ptr<LimitedTimeEventItem>& event);
    void OnClick();
    bool IsEventActive() const;
    bool IsAdvert() const;
    bool IsAdvertActive() const;

    // What runs now and has an active row in the table of the strip, or in that of what VIPs are told.
    static Items GetLimitedTimeEventList(AdvertisedTo audience = AdvertisedTo::Everybody);
    static Items& SortLimitedTimeEvent(Items& events);
    static void GetPvPTournamentEvent(Callback<bool, const Value&> callback);

    Ptr<LimitedTimeEventItem> mEvent;

private:
    Ref<Image> picture;
    Ref<Text> title, description;
    Ref<MiniTimer> timer;
};
