#include "app/home/LimitedTimeEventItem.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/MiniTimer.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Value.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "factions/FactionFeudData.h"
#include "factions/FactionFeudManager.h"
#include "pvp/FightCard.h"
#include "pvp/FightCardManager.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"

DESCRIBE(LiveEventAdvertisementTileScript)
{
    TEMPLATE("Prefabs/Home/EventTile");
    FIELDS(picture, title, description, timer)
    BUTTONS(OnClick)
}

static const std::string kLink = "larkspur://dat.Action.";

int LimitedTimeEventItem::GetPriority() const
{
    if (Priority >= 0) return Priority;
    switch (Kind) {
    case Source::Offer: return 9;
    case Source::SocialBox: return 10;
    case Source::Subscription: return 19;
    case Source::Gacha: return 29;
    case Source::GrabBag: return 39;
    case Source::FightCard: return 49;
    case Source::Chapter: return 59;
    case Source::Feud: return 69;
    case Source::LiveEvent: return 159;
    case Source::Tournament: return 199;
    case Source::None: break;
    }
    return 9999;
}

bool LimitedTimeEventItem::IsRunning() const { return EndTime == 0 || EndTime > TFUtils::EpochTime(); }

std::string LimitedTimeEventItem::GetCountDownTime() const
{
    return EndTime == 0 ? "" : PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(EndTime - TFUtils::EpochTime(), 0));
}

void LimitedTimeEventItem::JumpToEvent() const
{
    if (DeepLinkManager::Instance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(Link, true);
}

Ref<SceneObject> LimitedTimeEventItem::SpawnAdvertisementTile(const Ref<SceneObject>& parent)
{
    const Ref<SceneObject> source = Template::Load("Prefabs/Home/EventTile");
    if (!source || !parent) return nullptr;
    const Ref<SceneObject> tile = Instantiate(source, parent);
    tile->GetComponent<LiveEventAdvertisementTileScript>()->Populate(New<LimitedTimeEventItem>(*this));
    return tile;
}

// ---- The tile

void LiveEventAdvertisementTileScript::Populate(const Ptr<LimitedTimeEventItem>& event)
{
    mEvent = event;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(event->Picture, picture);
    title->SetText(ZQXLocalization::Get(event->GetName()));
    description->SetText(ZQXLocalization::Get(event->GetDescription()));
    timer->GetObject().SetActive(event->EndTime > 0);
    if (event->EndTime > 0) timer->StartCountDown(event->EndTime, 1);
}

void LiveEventAdvertisementTileScript::OnClick()
{
    if (mEvent) mEvent->JumpToEvent();
}

bool LiveEventAdvertisementTileScript::IsAdvertActive() const
{
    return IsAdvert() && LKAdsManager::HasInstance() && LKAdsManager::Instance()->IsRewardedAvailable;
}

// ---- What runs now

List<Ptr<LimitedTimeEventItem>> LiveEventAdvertisementTileScript::GetLimitedTimeEventList()
{
    using Source = LimitedTimeEventItem::Source;
    List<Ptr<LimitedTimeEventItem>> events;
    const int64_t now = TFUtils::EpochTime();
    auto add = [&](Source kind, std::string_view id, std::string_view name, std::string_view text, std::string_view picture,
                   const std::string& link, int64_t end) {
        LimitedTimeEventItem item;
        item.Kind = kind;
        item.SourceID = id, item.Name = name, item.Description = text, item.Picture = picture, item.Link = kLink + link, item.EndTime = end;
        events.Add(New<LimitedTimeEventItem>(item));
    };
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Events)) {
        const int64_t left = chapter->CheckChapterAvailability();
        add(Source::Chapter, chapter->ID, chapter->BookName(), chapter->QABDesc(), chapter->BookTexture(),
            "quests/" + std::string(chapter->ID), left > 0 ? now + left : 0);
    }
    if (FightCardManager::Instance())
        for (const Ptr<FightCard>& card : FightCardManager::Instance()->GetCurrentFightCards(HomeHubType::Events))
            if (card->Chapter)
                add(Source::FightCard, card->Data->ID, card->Chapter->Name(), card->Chapter->QABDesc(), card->Chapter->BookTexture(),
                    "fightcard/" + card->Data->ID, now + card->GetTimeRemaining());
    if (const Ptr<FactionFeudData> feud = FactionFeudManager::Instance() ? FactionFeudManager::Instance()->curFactionFeud : nullptr)
        add(Source::Feud, feud->ID, feud->Name, feud->QABDesc, feud->banner, "factionwar",
            feud->startTime > now ? feud->startTime : feud->endTime);
    for (const Ptr<VersusTourneyItemData>& tourney : VersusTourneyDataManager_R36::Instance().GetActiveTournaments())
        add(Source::Tournament, tourney->TourneyID, tourney->TourneyDisplayName, tourney->QABDesc, tourney->BannerTexture,
            "tournament/" + tourney->TourneyID, now + int64_t(tourney->GetSecondsUntilTournamentEnd()));
    return SortLimitedTimeEvent(events);
}

List<Ptr<LimitedTimeEventItem>>& LiveEventAdvertisementTileScript::SortLimitedTimeEvent(List<Ptr<LimitedTimeEventItem>>& events)
{
    StableSort(
        events, [](const Ptr<LimitedTimeEventItem>& a, const Ptr<LimitedTimeEventItem>& b) { return a->GetPriority() < b->GetPriority(); });
    return events;
}

void LiveEventAdvertisementTileScript::GetPvPTournamentEvent(Callback<bool, const Value&> callback) { callback(true, Value()); }
