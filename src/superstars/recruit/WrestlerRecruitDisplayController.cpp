#include "superstars/recruit/WrestlerRecruitDisplayController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/recruit/WrestlerRecruitDisplayLoader.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/recruit/WrestlerRecruitSequenceController.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/EraAndStableTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(WrestlerRecruitDisplayController)
{
    TEMPLATE("Prefabs/UI_All_Recruit_WrestlerDisplay");
    FIELDS(ShowTween, HideTween, BurstAfterRecruitTween, HideTweens, DelayBetweenTweens, WrestlerTitle, WrestlerName, WrestlerTalent,
        WrestlerClassName, WrestlerStyleName, txtEntourage, WrestlerClass, entourageIcon, RarityStarSound, RarityStarTemplate, ChildRoot,
        mRarityStarRoot, ButtonsBar)
    FIELD(ShowTweens).Size(4);
    OPTIONAL_FIELDS(classTierInfo, entourageSprites, entourageNote)
    BUTTONS(OnClickAdvance, OnClickSkip)
}

Ref<WrestlerRecruitDisplayController> WrestlerRecruitDisplayController::Instance()
{
    const Ref<WrestlerRecruitDisplayLoader> loader = WrestlerRecruitDisplayLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

void WrestlerRecruitDisplayController::OnFirstFrame()
{
    if (std::exchange(isStartFuncCalled, true)) return;
    Switch(ChildRoot, false);
    HideButtonsBar();
}

bool WrestlerRecruitDisplayController::IsActive() const { return ChildRoot && ChildRoot->IsActive(); }
void WrestlerRecruitDisplayController::ShowButtonsBar() { Switch(ButtonsBar, true); }
void WrestlerRecruitDisplayController::HideButtonsBar() { Switch(ButtonsBar, false); }

// ---- Who he is

void WrestlerRecruitDisplayController::Populate(const Ptr<PosterData>& poster, bool triggerFromOpenGacha)
{
    IsClosed = false;
    IsTriggerFromOpenGacha = triggerFromOpenGacha;
    if (triggerFromOpenGacha && NewbieModularFTUEController::IsModularFTUECompleted()) ShowButtonsBar();
    mPoster = poster;
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    if (!recruit) return;
    Switch(ChildRoot, true);
    ShowTexts(*recruit);
    ShowEntourage(*recruit);
    if (classTierInfo) classTierInfo->SetClassTierDisplayInfo(recruit->SSGroup());
    mRecruitTweenSequence.Stop();
    mRecruitTweenSequence = StartRoutine(RevealSuperstar());
}

void WrestlerRecruitDisplayController::ShowTexts(const WrestlerData& recruit)
{
    const Ptr<WrestlerItem> shown = New<WrestlerItem>(recruit.ID, 0);
    Write(WrestlerName, recruit.Name());
    Write(WrestlerTitle, recruit.Title());
    Write(WrestlerClassName, ToUpper(shown->GetClassName()));
    Write(WrestlerStyleName, ToUpper(shown->GetSubclassName()));
    Write(WrestlerTalent, Grouped(shown->Talent()));
    const List<Ptr<AbilityData>>& moves = recruit.InnateCards();
    if (!moves.empty() && moves[0])
        for (const Ref<Text>& text : {WrestlerClassName, WrestlerTitle})
            if (text) text->SetColor(moves[0]->GetNameColor());
    EraAndStableTileScript::ShowGroups(recruit, "Color_", nullptr, WrestlerClass);
    if (WrestlerClass) WrestlerClass->SetSprite(shown->GetClassGemSprite()); // until a logo comes that had to be fetched
}

void WrestlerRecruitDisplayController::ShowEntourage(const WrestlerData& recruit)
{
    static constexpr const char* kNames[] = {"!!R49_ENTOURAGE_NAME_TRAINER", "!!R49_ENTOURAGE_NAME_COACH", "!!R49_ENTOURAGE_NAME_MENTOR"};
    const List<Ptr<TrainerData>>& rows = TrainerDataManager::Instance().GetTrainerBuffs(recruit.GroupID());
    Switch(entourageNote, !rows.empty());
    if (rows.empty()) return;
    const size_t kind = size_t(std::clamp(int(rows[0]->entourageType()), 0, 2));
    Write(txtEntourage, ZQXLocalization::Get(kNames[kind]));
    if (entourageIcon && kind < entourageSprites.size()) entourageIcon->SetSprite(entourageSprites[kind]);
}

// ---- The reveal

Routine WrestlerRecruitDisplayController::RevealSuperstar()
{
    isShowed = true;
    const Ptr<WrestlerData> recruit = mPoster->WrestlerToRecruit();
    if (IsTriggerFromOpenGacha && NewbieModularFTUEController::IsModularFTUECompleted())
        PlayerInfoScript::Resources().RecruitWrestler(std::string(mPoster->ID), [recruit](bool success, const Value&) {
            if (success) RegisterRecruitOffers(*recruit);
        });
    PlayTween(ShowTween, Bind(this, &WrestlerRecruitDisplayController::OnShown));
    const auto show = [this](size_t step) { PlayTween(step < ShowTweens.size() ? ShowTweens[step] : nullptr); };
    const auto delay = [this](size_t step) { return Seconds(step < DelayBetweenTweens.size() ? DelayBetweenTweens[step] : 0.3f); };
    show(0);
    co_await delay(0);
    show(1);
    co_await delay(1);
    co_await RevealStars();
    if (ShowTweens.size() > 2 && ShowTweens[2])
        ShowTweens[2]->PlayWithCallback(Bind(this, &WrestlerRecruitDisplayController::ShowLastBurst));
    co_await delay(2);
    show(3);
    co_await delay(3);
}

void WrestlerRecruitDisplayController::ShowLastBurst()
{
    if (IsTriggerFromOpenGacha) HideButtonsBar();
    PlayTween(BurstAfterRecruitTween);
}

Routine WrestlerRecruitDisplayController::RevealStars()
{
    const Ptr<WrestlerData> recruit = mPoster->WrestlerToRecruit();
    for (int i = 0; i < recruit->Rarity(); i++) {
        const Ref<SceneObject> object = Instantiate(RarityStarTemplate, mRarityStarRoot);
        const Ref<RarityStarTileScript> star = object->GetComponent<RarityStarTileScript>();
        if (star) {
            star->SetStarColor(recruit->Tier());
            mStarObjects.Add(star);
        }
        object->SetActive(false);
    }
    const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance();
    const List<Ref<RarityStarTileScript>> stars = mStarObjects;
    for (const Ref<RarityStarTileScript>& star : stars) {
        if (!star) continue;
        Switch(star, true);
        PlayTween(star->EvolveTween);
        if (player) player->PlayOneShot(RarityStarSound, true);
        co_await Seconds(0.3);
    }
    co_await Seconds(0.5);
    if (player) player->ResetRandomPitch();
}

// ---- Leaving

void WrestlerRecruitDisplayController::OnShown()
{
    BackButtonManager::Listen(Bind(this, &WrestlerRecruitDisplayController::OnBackKey));
    if (const Ref<WrestlerRecruitDisplayLoader>& loader = WrestlerRecruitDisplayLoader::Instance()) loader->IsRecruiting = false;
}

void WrestlerRecruitDisplayController::OnHidden()
{
    BackButtonManager::StopListening(Bind(this, &WrestlerRecruitDisplayController::OnBackKey));
    isShowed = false;
    Switch(ChildRoot, false);
}

void WrestlerRecruitDisplayController::OnDisabled()
{
    BackButtonManager::StopListening(Bind(this, &WrestlerRecruitDisplayController::OnBackKey));
}

void WrestlerRecruitDisplayController::OnBackKey()
{
    if (InputLock::IsLocked() || IsClosed) return;
    if (ButtonsBar && ButtonsBar->IsActive()) OnClickSkip();
    else OnClickAdvance();
}

void WrestlerRecruitDisplayController::OnClickSkip()
{
    Leave(skipCallback);
    HideButtonsBar();
}

void WrestlerRecruitDisplayController::Leave(const Callback<>& then)
{
    if (std::exchange(IsClosed, true)) return;
    const Callback<> next = then; // its owner clears it
    mRecruitTweenSequence.Stop();
    for (const Ref<UITweenController>& tween : HideTweens) PlayTween(tween);
    PlayTween(HideTween, Bind(this, &WrestlerRecruitDisplayController::OnHidden));
    const Ref<WrestlerRecruitSceneLoader>& stage = WrestlerRecruitSceneLoader::Instance();
    if (stage && stage->theController) stage->theController->OnClickScreenToDismiss();
    for (const Ref<RarityStarTileScript>& star : mStarObjects)
        if (star) DestroySoon(&star->GetObject());
    mStarObjects.clear();
    if (IsTriggerFromOpenGacha) next();
}

bool WrestlerRecruitDisplayController::IsInTheWay()
{
    const Ref<WrestlerRecruitSceneLoader>& stage = WrestlerRecruitSceneLoader::Instance();
    if (!stage || !stage->theController) return false;
    if (const Ref<WrestlerRecruitDisplayController> shown = Instance(); shown && shown->isShowed) shown->OnClickAdvance();
    return true;
}
