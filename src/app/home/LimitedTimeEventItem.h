#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class MiniTimer;
class Text;
class Value;

// Something that runs for a while and is worth a tile on the home: a gacha, a tour, an offer, a feud.
class LimitedTimeEventItem {
public:
    ENUM_IN_CLASS(Source, None = 0, Offer, SocialBox, Subscription, Gacha, GrabBag, FightCard, Chapter, Feud, LiveEvent, Tournament)

    int GetPriority() const; // low ones first
    std::string GetName() const { return Name; }
    std::string GetDescription() const { return Description; }
    std::string GetCountDownTime() const; // empty without an end
    void JumpToEvent() const;
    Ref<SceneObject> SpawnAdvertisementTile(const Ref<SceneObject>& parent);
    bool IsRunning() const;

    Source Kind = Source::None;
    std::string SourceID, Name, Description, Picture, Link; // texts are keys
    std::string CarouselID;                                 // of its row in the table of the strip
    int Priority = -1;                                      // of that row; below 0 the kind decides
    int64_t EndTime = 0;                                    // Unix seconds; 0: no end
    bool isAdvert = false;
    bool isFactionFeudPrepState = false;
};

// Its tile.
class LiveEventAdvertisementTileScript : public Component {
    COMPONENT(LiveEventAdvertisementTileScript, Component)
public:
    void Populate(const Ptr<LimitedTimeEventItem>& event);
    void OnClick();
    bool IsEventActive() const { return !mEvent || mEvent->IsRunning(); }
    bool IsAdvert() const { return mEvent && mEvent->isAdvert; }
    bool IsAdvertActive() const;

    static List<Ptr<LimitedTimeEventItem>> GetLimitedTimeEventList(); // what runs now
    static List<Ptr<LimitedTimeEventItem>>& SortLimitedTimeEvent(List<Ptr<LimitedTimeEventItem>>& events);
    static List<Ptr<LimitedTimeEventItem>> SortLimitedTimeEvent(List<Ptr<LimitedTimeEventItem>>&& events)
    {
        return SortLimitedTimeEvent(events);
    }
    static void GetPvPTournamentEvent(Callback<bool, const Value&> callback);

    Ptr<LimitedTimeEventItem> mEvent;

private:
    Ref<Image> picture;
    Ref<Text> title, description;
    Ref<MiniTimer> timer;
};
