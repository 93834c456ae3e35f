#include "store/vip/gallery/SubscriptionViewAllJQVS.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SubsJQVSPreviewTile)
{
    FIELDS(mStarsHolder, mWrestlerImg, figure, superstarName, superstarTitle, talent, moves)
    BUTTONS(OnClick)
}
DESCRIBE(SubscriptionViewAllJQVS)
{
    TEMPLATE("Prefabs/frontEnd_subs_view_all_jqvs");
    FIELDS(mJqvsPreviewTile, mTilesContainer)
}
static const ScreenFacts s_facts(SubscriptionViewAllJQVS::prefabName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

// ---- The tile

// His first moves, each with what it does.
static std::string DescribeMoves(WrestlerItem& superstar)
{
    constexpr size_t kMoves = 3;
    List<std::string> lines;
    for (const WrestlerItem::AbilityResult& found : superstar.GetAllAbilities(MiscParams::Instance().AbilityRevealRarityMax)) {
        if (!found.ability || !found.ability->Form || lines.size() == kMoves) continue;
        const AbilityData& row = *found.ability->Form;
        lines.Add(Format("<color=#{0}>{1}:</color> {2}", EngineExtensions::ToHexString(row.GetNameColor()), row.Name(),
            found.ability->GetParsedDescription(/*ignoreBuffsForSecondEffect=*/true)));
    }
    return JoinTexts(lines, "\n");
}

void SubsJQVSPreviewTile::Populate(const Ref<SubscriptionViewAllJQVS>& gallery, const Ptr<WrestlerItem>& superstar, int place)
{
    mSubsViewAllJQVS = gallery;
    index = place;
    WrestlerTileScript::SetRarityStars(superstar, mStarsHolder->Children());
    figure->SetLook(FighterLook::Of(*superstar));
    Write(superstarName, superstar->Form->Name());
    Write(superstarTitle, superstar->Form->Title());
    Write(talent, Grouped(New<WrestlerItem>(superstar->Form, 0)->MaxOutWrestler()));
    Write(moves, DescribeMoves(*superstar));
    PosterDataManager& posters = PosterDataManager::Instance();
    Ptr<PosterData> poster = posters.GetPoster(superstar->Form->ID);
    if (!poster) poster = posters.GetMostRarePoster(superstar->Form->GroupID()); // whoever has evolved has none of his own
    if (poster) ZQXResourceManager::LoadOnDemandLooseTextureToImage(poster->PosterTexture(), mWrestlerImg);
}

void SubsJQVSPreviewTile::OnClick() { mSubsViewAllJQVS->OnClick(*this); }

// ---- Who hangs there

// One who would come with a first subscription; none when no subscription brings anybody of that group.
static Ptr<WrestlerItem> FindSignUpGift(std::string_view groupId)
{
    for (const Ptr<PlayerSubsData>& record : PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup()) {
        const Ptr<SubscriptionGroupData> group = record->SubsGroup();
        if (!group) continue;
        for (const auto& [id, amount] : group->SignUpRewards) {
            const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id);
            const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
            if (recruit && recruit->GroupID() == groupId) return New<WrestlerItem>(recruit, 0);
        }
    }
    return nullptr;
}

void SubscriptionViewAllJQVS::Setup()
{
    List<std::string> groups;
    for (const Ptr<SubscriptionPrivilegeData>& privilege : SubscriptionPrivilegesDataManager::Instance().GetDatabase())
        if (privilege->Type == SubsPrivilegeType::jqvs_access && !groups.Contains(privilege->Value)) groups.Add(privilege->Value);
    for (const std::string& group : groups) {
        Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group);
        if (!superstar) superstar = FindSignUpGift(group);
        if (!superstar) continue;
        const Ref<SubsJQVSPreviewTile> tile = Instantiate(mJqvsPreviewTile, mTilesContainer);
        tile->Populate(this, superstar, mWrestlerItems.Count());
        mWrestlerItems.Add(superstar);
        mSubsJQVSPreviewTiles.Add(tile);
    }
}

// ---- One of them in full

static bool HasPosterOf(std::string_view groupId)
{
    for (const auto& [poster, count] : PlayerInfoScript::Resources().Posters)
        if (const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit(); recruit && recruit->GroupID() == groupId) return true;
    return false;
}

void SubscriptionViewAllJQVS::Open(int index)
{
    if (!PlayerInfoScript::Player().isVIPActive() || index < 0 || index >= mWrestlerItems.Count()) return;
    const Ptr<WrestlerItem>& superstar = mWrestlerItems[size_t(index)];
    const Ptr<WrestlerItem> own = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(superstar->Form->GroupID());
    const auto info =
        New<ScreenInfo>(ScreenInfo{{"wrestler", own ? own : superstar}, {"showUpsellBanner", false}, {"showSubPromotionBanner", true}});
    if (own || HasPosterOf(superstar->Form->GroupID())) info->Add("showCurrent", true);
    if (mWrestlerItems.Count() > 1) {
        info->Add("multi_jqvs", true);
        info->Add("jqvs_view_index", index);
    }
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", info);
}

void SubscriptionViewAllJQVS::OnShowOtherJQVS(int nextIndex)
{
    mIsOpenNextJQVS = true;
    mNextJQVSIndex = nextIndex < 0 ? mWrestlerItems.Count() - 1 : nextIndex >= mWrestlerItems.Count() ? 0 : nextIndex;
}

void SubscriptionViewAllJQVS::OnFocus()
{
    if (std::exchange(mIsOpenNextJQVS, false)) Open(mNextJQVSIndex);
    if (std::exchange(mIsPlayVipRoomTween, false))
        if (const Ref<VipRoomPopupController> room = As<VipRoomPopupController>(UIManager::Instance()->UnderTopScreen()))
            room->RunIntroWithCallback([] {});
    UIScreen::OnFocus();
}

void SubscriptionViewAllJQVS::OnClickGotoRoster() { PlayTween(OutroTween); }
