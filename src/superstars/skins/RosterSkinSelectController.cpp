#include "superstars/skins/RosterSkinSelectController.h"

#include "battle/rules/BoostData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "net/RequestBuilder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinBoostsData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "superstars/skins/RosterSkinSelectBoostTileScript.h"
#include "superstars/skins/RosterSkinSelectTileScript.h"
#include "superstars/skins/SkinModalController.h"
#include "superstars/skins/SkinUnlockPresentationController.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts(
    "frontEnd_roster_skin_select", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(RosterSkinSelectController)
{
    TEMPLATE("Prefabs/frontEnd_roster_skin_select");
    FIELDS(ShowInfoTween, HideInfoTween, skinsOwned, currentEquippedSkinName, skinTileContainer, skinTileTemplate, skinBoostScrollView,
        skinBoostContainer, skinBoostTemplate, skinBoostButton, skinBoostButtonLabel)
    OPTIONAL_FIELDS(skinInfoTarget, noBoostsButton, showBoostsTween, showBoostDuration)
    BUTTONS(OnClickViewMode, OnClickInfo, OnClickBoosts, OnClickNoBoosts)
}

Routine RosterSkinSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    currentWrestler = info->Get<Ptr<WrestlerItem>>("wrestler");
    if (!currentWrestler->EquipedSkinVisual) currentWrestler->EquipSkin({});
    originalSkinVisualID = currentWrestler->EquipedSkinVisual ? currentWrestler->EquipedSkinVisual->ID : "";
    ShowModel();
    PopulateSkinOwned();
    PopulateSkinSelectScroller();
    PopulateSkinBoostScroller();
    Write(skinBoostButtonLabel, ZQXLocalization::Get("!!SKINS_VIEW_BOOSTS"));
    const bool isUnveiling = TryStartUnlockSequence(/*selectUnlockedSkin=*/false, /*isAutoUnlock=*/true);
    skinBoostButton->SetInteractable(!skinBoostTiles.empty());
    Switch(noBoostsButton, skinBoostTiles.empty());
    Switch(skinBoostScrollView, false);
    if (!skinBoostTiles.empty() && !isUnveiling) ShowSkinBoosts(true, /*autoShowing=*/true);
    co_await UIScreen::PushRoutine(info);
}

// The hub has the superstar on the stage already.
void RosterSkinSelectController::ShowModel()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (stage && !RosterSuperstarHubController::IsOpen()) StartRoutine(stage->SpawnWrestlerModel(currentWrestler, 0));
}

Routine RosterSkinSelectController::PopRoutine()
{
    UIManager::Instance()->onScreenPopped -= Bind(this, &RosterSkinSelectController::OnPresentationFinished);
    RestoreSkinToOriginal();
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (stage && !RosterSuperstarHubController::IsOpen()) stage->SwitchWrestlerCam(WrestlerCamMode::None);
    co_await UIScreen::PopRoutine();
}
void RosterSkinSelectController::RestoreSkinToOriginal() { currentWrestler->EquipSkin(originalSkinVisualID); }

// ---- The lists

// The usual look counts, too.
static int LooksOwned(const WrestlerItem& wrestler) { return wrestler.acquiredSkinIDs.Count() + 1; }

void RosterSkinSelectController::PopulateSkinOwned()
{
    const int all = SkinDataManager::Instance().FindAll(currentWrestler->Form->GroupID()).Count() + 1;
    skinsOwned->SetText(Format("{0}/{1}", LooksOwned(*currentWrestler), all));
}

void RosterSkinSelectController::PopulateSkinSelectScroller()
{
    lastClickedSkinSelectTile = nullptr;
    skinSelectTiles.clear();
    Empty(skinTileContainer);
    List<Ptr<SkinVisualData>> visuals = currentWrestler->Form->SSGroup()->SkinVisuals();
    StableSort(visuals, SkinDataManager::SortByDisplayOrder);
    for (const Ptr<SkinVisualData>& visual : visuals) {
        const auto tile = Instantiate(skinTileTemplate, skinTileContainer)->GetComponent<RosterSkinSelectTileScript>();
        tile->Populate(currentWrestler, visual, Bind(this, &RosterSkinSelectController::OnSkinSelected),
            Bind(this, &RosterSkinSelectController::OnSkinPurchased));
        skinSelectTiles.Add(tile);
        if (visual == currentWrestler->EquipedSkinVisual) Select(tile);
        else tile->SetSelected(false);
    }
}

void RosterSkinSelectController::Select(const Ref<RosterSkinSelectTileScript>& tile)
{
    if (lastClickedSkinSelectTile == tile) return;
    if (lastClickedSkinSelectTile) lastClickedSkinSelectTile->SetSelected(false);
    lastClickedSkinSelectTile = tile;
    tile->SetSelected(true);
    currentEquippedSkinName->SetText(ZQXLocalization::FillTag("!!SKINS_CURRENT", "<gear_name>", tile->Name()));
}

void RosterSkinSelectController::PopulateSkinBoostScroller()
{
    skinBoostTiles.clear();
    Empty(skinBoostContainer);
    const List<Ptr<SkinBoostsData>> rows =
        SkinBoostsDataManager::Instance().GetBoostsOfGivenBoostGroupID(currentWrestler->Form->SSGroup()->SkinBoostGroupID());
    for (const Ptr<SkinBoostsData>& row : rows) {
        const auto tile = Instantiate(skinBoostTemplate, skinBoostContainer)->GetComponent<RosterSkinSelectBoostTileScript>();
        tile->Populate(
            BoostDataManager::Instance().GetData(row->BoostID(), true), LooksOwned(*currentWrestler), row->SkinCount(), row == rows.back());
        skinBoostTiles.Add(tile);
    }
}

int RosterSkinSelectController::GetActiveSkinBoostInDisplay() const
{
    return int(std::ranges::count_if(skinBoostTiles, [](const Ref<RosterSkinSelectBoostTileScript>& tile) { return tile->isActive; }));
}

void RosterSkinSelectController::ShowSkinBoosts(bool isShown, bool autoShowing)
{
    m_hidingBoosts.Stop();
    if (isShown == skinBoostScrollView->IsActive()) return;
    Write(skinBoostButtonLabel, ZQXLocalization::Get(isShown ? "!!SKINS_HIDE_BOOSTS" : "!!SKINS_VIEW_BOOSTS"));
    Switch(skinBoostScrollView, isShown);
    if (isShown) PlayTween(showBoostsTween);
    if (isShown && autoShowing) m_hidingBoosts = StartRoutine(HideBoostsLater());
}
Routine RosterSkinSelectController::HideBoostsLater()
{
    co_await Seconds(showBoostDuration);
    m_hidingBoosts = nullptr; // it ends by itself
    ShowSkinBoosts(false, false);
}

// ---- Wearing one

void RosterSkinSelectController::OnSkinSelected(const Ref<RosterSkinSelectTileScript>& tile)
{
    Select(tile);
    if (currentWrestler->IsEquipedSkinVisualDefault()) return SetSkin({});
    const Ptr<SkinData> skin = tile->SkinVisual()->GetSkinData();
    if (!skin || !currentWrestler->IsAcquiredSkin(*skin)) return; // only tried on
    NewSkinsStackManager::Remove(skin->ID);
    SetSkin(std::string(skin->ID));
}

void RosterSkinSelectController::SetSkin(const std::string& skinID)
{
    const Callback<bool> answered = Bind(this, &RosterSkinSelectController::SetSkinCallback);
    const Ptr<TFServerOp> request =
        Multiplayer::SetSkin(std::string(currentWrestler->Form->ID), skinID, [answered](bool success, const Value&) { answered(success); });
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}
void RosterSkinSelectController::SetSkinCallback(bool success)
{
    if (!success) {
        const Ref<RosterSkinSelectTileScript> worn =
            skinSelectTiles.Find([this](const auto& tile) { return tile->SkinVisual()->ID == originalSkinVisualID; });
        if (!worn) return;
        worn->PutOn();
        return Select(worn);
    }
    originalSkinVisualID = currentWrestler->EquipedSkinVisual->ID;
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance()) lobby->WrestlerEquipSkin(currentWrestler);
}

// ---- New ones

void RosterSkinSelectController::OnSkinPurchased(const Ref<RosterSkinSelectTileScript>&)
{
    if (UIManager::Instance()->TryGetScreen<SkinUnlockPresentationController>()) return;
    ShowSkinBoosts(false, false);
    TryStartUnlockSequence(/*selectUnlockedSkin=*/true, /*isAutoUnlock=*/false);
}

bool RosterSkinSelectController::TryStartUnlockSequence(bool selectUnlockedSkin, bool isAutoUnlock)
{
    unlockSkinIDs = NewSkinsStackManager::GetSkinIDsForUnlockPresentation(currentWrestler->Form->GroupID());
    if (unlockSkinIDs.empty()) return false;
    selectAfterUnlock = selectUnlockedSkin;
    const Ref<UIManager>& stack = UIManager::Instance();
    stack->onScreenPopped -= Bind(this, &RosterSkinSelectController::OnPresentationFinished);
    stack->onScreenPopped += Bind(this, &RosterSkinSelectController::OnPresentationFinished);
    stack->QueuePush(
        "frontEnd_skin_unlock_presentation", New<ScreenInfo>(ScreenInfo{{SkinUnlockPresentationController::KEY_SKIN_IDS, unlockSkinIDs},
                                                 {SkinUnlockPresentationController::KEY_IS_AUTO, isAutoUnlock}}));
    return true;
}

void RosterSkinSelectController::OnPresentationFinished(const Ref<UIScreen>& screen)
{
    if (!As<SkinUnlockPresentationController>(screen)) return;
    const Ref<UIManager>& stack = UIManager::Instance();
    stack->onScreenPopped -= Bind(this, &RosterSkinSelectController::OnPresentationFinished);
    PopulateSkinOwned();
    const int before = GetActiveSkinBoostInDisplay();
    PopulateSkinBoostScroller();
    if (GetActiveSkinBoostInDisplay() != before) ShowSkinBoosts(true, /*autoShowing=*/true);

    const Ptr<SkinData> first = selectAfterUnlock ? SkinDataManager::Instance().GetData(unlockSkinIDs[0], true) : nullptr;
    if (!first) return;
    if (currentWrestler->EquipedSkinVisual == first->SkinVisual()) SetSkin(unlockSkinIDs[0]);
    else
        for (const Ref<RosterSkinSelectTileScript>& tile : skinSelectTiles)
            if (tile->SkinVisual() == first->SkinVisual()) tile->OnClick();
    if (stack->TryGetScreen<SkinModalController>()) stack->QueuePopToScreen<RosterSkinSelectController>();
}

// ---- Buttons

void RosterSkinSelectController::Back()
{
    if (!mShowInfoUI) return OnClickViewMode();
    UIScreen::Back();
}

void RosterSkinSelectController::OnClickViewMode()
{
    mShowInfoUI = !mShowInfoUI;
    ShowSkinBoosts(false, false); // its button would go on to say that they are shown
    PlayTween(mShowInfoUI ? ShowInfoTween : HideInfoTween);
}

void RosterSkinSelectController::OnClickInfo()
{
    UIToolTipController::Instance()->Show(skinInfoTarget, {}, ZQXLocalization::Get("!!SKINS_INFO"));
}
void RosterSkinSelectController::OnClickBoosts() { ShowSkinBoosts(!skinBoostScrollView->IsActive(), false); }
void RosterSkinSelectController::OnClickNoBoosts()
{
    if (!skinBoostButton->IsInteractable())
        UIToolTipController::Instance()->Show(&skinBoostButton->GetObject(), {}, ZQXLocalization::Get("!!SKIN_NO_BOOSTS"));
}
