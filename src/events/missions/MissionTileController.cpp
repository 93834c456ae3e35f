#include "events/missions/MissionTileController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/missions/MissionData.h"
#include "events/missions/MissionInfo.h"
#include "events/missions/MissionMainController.h"
#include "events/missions/MissionManager.h"
#include "events/missions/MissionRewardTile.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "store/screen/StorePackOfferPopup.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Tile = MissionTileController;
using enum MissionTileController::MissionTileState;

DESCRIBE(MissionTileController)
{
    FIELDS(title, description, progress, progressGO, rewardSpawnPoint, trashButton, completeButton)
    OPTIONAL_FIELDS(claimedImage, typeColoredImages, typeColoredBarImages, progressBar, tileTypeImage, missionType, timerObject, timerValue,
        limitedTimerObject, limitedTimerValue, rushRefreshButton, rushRefreshCost, limitedTimeColor, completeColor, defaultColor,
        missionDisabledColor, limitedTimeBarColor, completeBarColor, defaultBarColor, removeTileTween, insertTileTween, ClaimSound)
    BUTTONS(OnClickDump, OnClickClaim, OnClickRushRefresh)
}

void Tile::OnEnabled() { EverySecond(this, &Tile::UpdateTimer); }

// ---- Looks

// "!!MISSION_TYPE_SS_LEVELUP". Younger types have no name.
static std::string NameOfType(MissionType type)
{
    const bool hasName =
        (type >= MissionType::Victory && type < MissionType::FactionXP) || type == MissionType::Talent || type == MissionType::Rarity;
    const bool isOfFaction = type == MissionType::FactionJoin || type == MissionType::FactionBeg || type == MissionType::FactionHelp;
    if (!hasName) return "";
    std::string name = ToUpper(NameOf(type));
    if (type == MissionType::UseItem) name = "USE_ITEM";
    if (isOfFaction) name.insert(std::string_view("FACTION").size(), "_");
    return ZQXLocalization::Get("!!MISSION_TYPE_" + name);
}

static Ptr<Sprite> PictureOf(const MissionInfo& mission)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (!sprites) return nullptr;
    return mission.IsLimitedTime ? sprites->MissionLimitedTimeIcon : sprites->GetMissionTypeIcon(int(mission.Type));
}

void Tile::Populate(const Ptr<MissionInfo>& mission)
{
    const bool isNew = !m_Mission || m_Mission->ID != mission->ID; // otherwise its reward stays as it is
    m_Mission = mission;
    Write(title, mission->Data->Title());
    Write(description, mission->Data->Description());
    Write(progress, Grouped(mission->Progress) + "/" + Grouped(mission->Target));
    const std::string type = NameOfType(mission->Type);
    Write(missionType, type);
    const Ptr<Sprite> picture = type.empty() ? nullptr : PictureOf(*mission); // a sign alone would ask for its word
    Switch(tileTypeImage, bool(picture));
    if (tileTypeImage && picture) tileTypeImage->SetSprite(picture);
    if (isNew) {
        Empty(rewardSpawnPoint);
        ItemManager::Instance()->PopulateItemPanel(rewardSpawnPoint, mission->rewardEntry, {.posterMode = PosterTileMode::PostMatch});
    }
    SetState(mission->CanClaim ? COMPLETED : mission->DumpTimer != 0 ? TIMEOUT : PROGRESS);
    if (m_CurrState == TIMEOUT) Write(description, ""); // what there is to do shows when it begins
    UpdateTimer();
}

bool Tile::IsTrashable() const { return !m_Mission->IsLimitedTime && !m_Mission->Data->IsBase(); }

void Tile::SetState(MissionTileState state)
{
    m_CurrState = state;
    Switch(progressGO, state == PROGRESS);
    Switch(completeButton, state == COMPLETED && !m_Mission->Claimed);
    Switch(claimedImage, m_Mission->Claimed);
    Switch(rushRefreshButton, state == TIMEOUT);
    Switch(trashButton, state == PROGRESS && IsTrashable());
    Switch(timerObject, state == TIMEOUT);
    Switch(limitedTimerObject, state == PROGRESS && m_Mission->IsLimitedTime);
    Write(rushRefreshCost, Grouped(m_Mission->SpeedupCost));
    if (progressBar)
        progressBar->SetNormalizedValue(state == TIMEOUT ? 0 : float(m_Mission->Progress) / float(std::max(m_Mission->Target, 1)));
    UpdateMissionTypeColor();
}

void Tile::UpdateMissionTypeColor()
{
    struct Colors {
        Color tile, bar;
    };
    const Colors colors = m_Mission->IsLimitedTime   ? Colors{limitedTimeColor, limitedTimeBarColor}
                          : m_CurrState == TIMEOUT   ? Colors{missionDisabledColor, Color()}
                          : m_CurrState == COMPLETED ? Colors{completeColor, completeBarColor}
                                                     : Colors{defaultColor, defaultBarColor};
    for (const Ref<Image>& image : typeColoredImages)
        if (image) image->SetColor(colors.tile);
    for (const Ref<Image>& image : typeColoredBarImages)
        if (image) image->SetColor(colors.bar);
}

// Until another mission comes, or until this one is over.
void Tile::UpdateTimer()
{
    constexpr double kPause = 10; // s, since the server's clock may be a little behind
    if (!m_Mission) return;
    const uint32_t end = m_CurrState == TIMEOUT ? m_Mission->DumpTimer : m_Mission->IsLimitedTime ? m_Mission->TimeLimit : 0;
    if (end == 0 || m_CurrState == COMPLETED) return;
    const int64_t left = int64_t(end) - TFUtils::EpochTime();
    Write(m_CurrState == TIMEOUT ? timerValue : limitedTimerValue, PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
    if (left >= 1 || Clock::Real() < m_asksAgainAt || std::exchange(m_IsWaitingForServerCallback, true)) return;
    m_asksAgainAt = Clock::Real() + kPause;
    MissionManager::Instance()->GetMissionsNow(Bind(this, [](Tile& self, bool, const Value&) { self.OnMissionCallback(); }));
}

void Tile::PlayInsertTween() { PlayTween(insertTileTween); }
void Tile::PlayRemoveTween(Callback<> done) { PlayTween(removeTileTween, std::move(done)); }

// ---- Buttons. One request at a time.

void Tile::Send(Request request)
{
    if (std::exchange(m_IsWaitingForServerCallback, true)) return;
    (*MissionManager::Instance().*request)(m_Mission->ID, Bind(this, [request](Tile& self, bool success, const Value&) {
        if (success && request == &MissionManager::ClaimMission) MissionRewardTile::Collect(self.rewardSpawnPoint);
        if (request == &MissionManager::DumpMission) ReadingPause::BeginAtFinger(); // a price comes to where "Go" was
        self.OnMissionCallback();
    }));
}

void Tile::OnMissionCallback()
{
    m_IsWaitingForServerCallback = false;
    if (const Ref<MissionMainController> screen = FindOnStack<MissionMainController>()) screen->Refresh();
}

void Tile::OnClickDump() { Send(&MissionManager::DumpMission); }

void Tile::OnClickClaim()
{
    PlaySound(ClaimSound);
    Send(&MissionManager::ClaimMission);
}

void Tile::OnClickRushRefresh()
{
    if (m_IsWaitingForServerCallback) return;
    const int64_t missing = m_Mission->SpeedupCost - PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    if (missing <= 0) return Send(&MissionManager::RushMission);
    StorePackOfferPopup::ShowCashPackOffer(missing, Bind(this, [](Tile& self) { self.Send(&MissionManager::RushMission); }), nullptr);
}
