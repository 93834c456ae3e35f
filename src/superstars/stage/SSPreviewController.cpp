#include "superstars/stage/SSPreviewController.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaWeightDataManager.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "social/DeepLinkManager.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/SSPreviewData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SSPreviewController)
{
    FIELDS(figure)
    OPTIONAL_FIELDS(enter_controller, exit_controller, ShowSkinIncludedTween, HideSkinIncludedTween, salesTexts, salesBox, ss_name,
        ss_nickname, ss_talent, txtNewRarityStar, ButtonLabel, objSSStar, classTierTemplate, JumpButton, classTierParent, newRarityStar,
        SkinIcon, ss_class_colored_sprites)
    BUTTONS(OnClickJump)
}

// ---- Who is shown

void SSPreviewController::SSPreviewList::AddSSPreview(const Ptr<SSPreviewData>& entry, const Ptr<SkinData>& skin)
{
    entries.Add(entry);
    skins.Add(skin);
}

// A link "page/event" names the loot event, which may give a skin of the superstar.
void SSPreviewController::SSPreviewList::AddSSPreviewWithSkinInLoot(const Ptr<SSPreviewData>& entry)
{
    const List<std::string> link = Split(entry->DeeplinkUri, '/');
    const Ptr<GachaEventData> event = link.size() > 1 ? GachaEventDataManager::Instance().GetData(link[1]) : nullptr;
    Ptr<SkinData> skin;
    if (event)
        for (const Ptr<RewardEntry>& reward : event->GetPossibleRewards(event->leagueLevel())) {
            const Ptr<SkinData> found = reward->ItemRewarded ? reward->ItemRewarded->Skin : nullptr;
            if (!skin && found && found->SSGroupID() == entry->WrestlerGroupID) skin = found;
        }
    AddSSPreview(entry, skin);
}

Ptr<SkinData> SSPreviewController::SSPreviewList::GetSkin(int index) const
{
    return index >= 0 && index < skins.Count() ? skins[size_t(index)] : nullptr;
}

Ptr<SSPreviewData> SSPreviewController::Current() const
{
    const auto& entries = preview_list.entries;
    return current_index >= 0 && current_index < entries.Count() ? entries[size_t(current_index)] : nullptr;
}

static constexpr int kGold = 1, kSilver = 2, kBronze = 3; // the tiers of an entry

static Ptr<SSPreviewData> MakeEntry(std::string_view groupID, int stars, int tier)
{
    const auto entry = New<SSPreviewData>();
    entry->ID = "Custom" + std::string(groupID);
    entry->WrestlerGroupID = groupID;
    entry->Stars = stars;
    entry->Tier = tier;
    return entry;
}

static Ptr<WrestlerData> FirstOfGroup(std::string_view groupID)
{
    return WrestlerDataManager::Instance().GetDatabase().Find([&](const Ptr<WrestlerData>& row) { return row->GroupID() == groupID; });
}

static Ptr<WrestlerData> RowOf(const SSPreviewData& entry)
{
    if (entry.Stars == 0 && entry.Tier == 0) return FirstOfGroup(entry.WrestlerGroupID);
    const WrestlerTier tier = entry.Tier == kGold     ? WrestlerTier::Gold
                              : entry.Tier == kSilver ? WrestlerTier::Silver
                                                      : WrestlerTier::Bronze;
    return WrestlerDataManager::Instance().FindRung(entry.WrestlerGroupID, entry.Stars, tier);
}

void SSPreviewController::InitWithSSID(std::string_view posterID, const Ptr<SkinData>& skin)
{
    preview_list = {};
    current_index = 0;
    mDoNotUpdatePreviewList = true;
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(posterID);
    const Ptr<WrestlerData> row = poster ? poster->WrestlerToRecruit() : nullptr;
    if (!row) return;
    const int tier = row->Tier() == WrestlerTier::Gold ? kGold : row->Tier() == WrestlerTier::Silver ? kSilver : kBronze;
    preview_list.AddSSPreview(MakeEntry(row->GroupID(), row->Rarity(), tier), skin);
}

// The first set of the table that counts now; without one the default set.
void SSPreviewController::UpdatePreviewList()
{
    static constexpr std::string_view kDefaultSet = "DefaultSet";
    preview_list = {};
    if (TutorialMode) {
        preview_list.AddSSPreview(MakeEntry("SS_101", 1, kSilver), nullptr);
        preview_list.AddSSPreview(MakeEntry("SS_102", 1, kBronze), nullptr);
        preview_list.AddSSPreview(MakeEntry("SS_103", 1, kBronze), nullptr);
        return;
    }
    const DateTime now = TFUtils::ServerTimeUtc();
    const List<Ptr<SSPreviewData>>& rows = SSPreviewDataManager::Instance().GetDatabase();
    const Ptr<SSPreviewData> active =
        rows.Find([&](const Ptr<SSPreviewData>& row) { return row->SetID != kDefaultSet && row->StartTime < now && now < row->EndTime; });
    const std::string_view set = active ? std::string_view(active->SetID) : kDefaultSet;
    for (const Ptr<SSPreviewData>& row : rows)
        if (row->SetID == set) preview_list.AddSSPreviewWithSkinInLoot(row);
}

// ---- Course

void SSPreviewController::OnFirstFrame() { TutorialMode = !TutorialController::IsFTUEComplete(); }

void SSPreviewController::OnFrame()
{
    if (m_isReady || !SSPreviewDataManager::Instance().IsLoaded() || !GachaWeightDataManager::Instance().IsParsedData()) return;
    m_isReady = true;
    if (mDoNotUpdatePreviewList && figure->GetObject().IsActiveItself()) return; // InitWithSSID has shown him already
    UpdatePanelInfo(true);
    if (!mDoNotUpdatePreviewList) UpdatePreviewList();
    RefreshSS();
}

void SSPreviewController::OnEnabled()
{
    if (!TutorialMode || !TutorialController::IsFTUEComplete()) return;
    TutorialMode = false;
    m_isReady = false; // begins anew with the table
}

void SSPreviewController::RefreshSS() { ProcessPreview3dModel(); }
void SSPreviewController::PausePreview(bool flag) { figure->SetComponentEnabled(!flag); }

void SSPreviewController::ProcessPreview3dModel(
    const Ptr<WrestlerData>& wrestler, const Ptr<SkinData>& skin, bool isExternalCall, Callback<> loaded)
{
    const Ptr<SSPreviewData> entry = Current();
    const Ptr<WrestlerData> row = isExternalCall ? wrestler : entry ? FirstOfGroup(entry->WrestlerGroupID) : nullptr;
    const Ptr<SkinData> worn = isExternalCall ? skin : preview_list.GetSkin(current_index);
    if (!row) return loaded();
    const auto next = New<WrestlerItem>(row, 0);
    next->EquipSkin(worn ? worn->SkinVisualID() : std::string_view());
    PreviewModelInProcess = true;
    m_changing.Stop();
    m_changing = StartRoutine(Change(next, isExternalCall, std::move(loaded)));
}

Routine SSPreviewController::Change(Ptr<WrestlerItem> next, bool atOnce, Callback<> loaded)
{
    const bool isSomebodyThere = figure->GetObject().IsActiveItself();
    if (isSomebodyThere && !atOnce) co_await PlayToEnd(exit_controller);
    Switch(figure, true);
    figure->SetLook(FighterLook::Of(*next));
    UpdatePanelInfo(false);
    PlayTween(enter_controller);
    PreviewModelInProcess = false;
    loaded();
}

// ---- What is said of him

void SSPreviewController::UpdatePanelInfo(bool empty)
{
    const Ptr<SSPreviewData> entry = empty ? nullptr : Current();
    const Ptr<WrestlerData> row = entry ? RowOf(*entry) : nullptr;
    const auto sales = entry ? List<std::string>{entry->SalesText1, entry->SalesText2, entry->SalesText3} : List<std::string>(3);
    for (size_t i = 0; i < std::min(salesTexts.size(), sales.size()); i++)
        Write(salesTexts[i], sales[i].empty() ? "" : ZQXLocalization::Get(sales[i]));
    Switch(salesBox, !sales[0].empty());

    const Ptr<WrestlerItem> best = row ? New<WrestlerItem>(row, 0) : nullptr;
    Write(ss_talent, best ? Grouped(best->MaxOutWrestler()) : "");
    Write(ss_name, row ? row->Name() : "");
    Write(ss_nickname, row ? row->Title() : "");
    if (objSSStar) WrestlerTileScript::SetRarityStars(best, objSSStar->Children(), newRarityStar, txtNewRarityStar, objSSStar);
    if (!m_classTier) m_classTier = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    if (m_classTier && row) m_classTier->SetClassTierDisplayInfo(row->SSGroup());
    const Ptr<AbilityData> move = row && !row->InnateCards().empty() ? row->InnateCards()[0] : nullptr;
    if (move) {
        if (ss_nickname) ss_nickname->SetColor(move->GetNameColor());
        for (const Ref<Graphic>& part : ss_class_colored_sprites) part->SetColor(move->GetGemColorForText());
    }

    Switch(JumpButton, entry && !entry->DeeplinkUri.empty());
    if (entry) Write(ButtonLabel, ZQXLocalization::Get(entry->ButtonText.empty() ? "!!BUTTON_FIND_IN_LOOT" : entry->ButtonText));
    const Ptr<SkinData> skin = entry ? preview_list.GetSkin(current_index) : nullptr;
    const Ptr<SkinVisualData> visual = skin ? skin->SkinVisual() : nullptr;
    if (!visual || !SkinIcon) return PlayTween(HideSkinIncludedTween);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(visual->SkinIcon(), SkinIcon);
    PlayTween(ShowSkinIncludedTween);
}

void SSPreviewController::OnClickJump()
{
    const Ptr<SSPreviewData> entry = Current();
    if (entry && !entry->DeeplinkUri.empty() && !TutorialController::IsTeaching())
        DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://" + entry->DeeplinkUri);
}
