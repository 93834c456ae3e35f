#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class MentorItemData;
class MentorTitle_R49;
class MultiViewScrollerController;
class Sprite;
class Text;

// Gives a superstar a mentor, or another one.
class EquipMentorController_R49 : public UIScreen {
    COMPONENT(EquipMentorController_R49, UIScreen)
public:
    static constexpr char prefabName[] = "frontEnd_equip_mentor_r49";
    static void ShowEquipMentor(const Ptr<WrestlerItem>& wrestler, bool isEquip, Callback<> changed);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickEquip();
    void OnClickTooltip();

    Ref<MultiViewScrollerController> mMultiScroller;
    Ref<Text> m_CurrencyBalanceAmountLbl, lableCost, lbEquipButton;
    Ref<Button> equipButton;
    Ref<Image> iconButtonImage;               // the price's
    Ptr<Sprite> btnBlueSprite, btnGreySprite; // somebody is picked; nobody
    Ref<SceneObject> m_TooltipParent, noAvailbleText;

private:
    void RefreshUI(bool keepPosition);
    void PopulateData(bool keepPosition);
    void OnClickMentorCallback(const Ref<MentorTitle_R49>& tile);
    void UpdateEquipButton();
    void AskToSet();
    void ConfirmSet();
    Routine ShowChange();

    Ptr<WrestlerItem> wrestlerItem;
    List<Ptr<MentorItemData>> listMentor;
    Ptr<MentorItemData> selectedMentorData;
    Callback<> setMentorCallback;
};
