#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class GachaEventData;
class Image;
class OffersData;
class ScreenInfo;
class Text;
class UITweenController;
enum class SkinStackType : int;

// One look of a superstar. A tap tries it on; one that the player does not own says on a button how to get it.
class RosterSkinSelectTileScript : public Component {
    COMPONENT(RosterSkinSelectTileScript, Component)
public:
    ENUM_IN_CLASS(ButtonState, Acquired = 0, Unavailable, Purchasable, GetInLoot)
    using Action = Callback<Ref<RosterSkinSelectTileScript>>;

    // Without the actions the tile only shows its look.
    void Populate(
        const Ptr<WrestlerItem>& wrestler, const Ptr<SkinVisualData>& skinVisual, Action onClickCallback, Action onPurchasedCallback);
    const Ptr<SkinVisualData>& SkinVisual() const { return skinVisual; }
    std::string Name() const;
    ButtonState buttonState() const { return _buttonState; }
    bool isSelected() const { return _isSelected; }
    void SetSelected(bool selected);

    void PutOn(); // on the model alone
    void OnClick();
    void OnClickUnavailable();
    void OnClickLoot();
    void OnClickUnlock();
    void OnClickLootConfirmed();   // from the popup about the look
    void OnClickUnlockConfirmed(); // the same, or once the player has got the cash for it

    static Ptr<GachaEventData> FindSkinInLoot(std::string_view skinID);
    static Ptr<OffersData> FindSkinInOffer(std::string_view skinID);

    void OnFrame() override;
    void OnDestroyed() override { Reset(); }

    // Parts of the template
    Ref<Image> skinImage, unlockCurrencyIcon;
    Ref<SceneObject> skinItemScaleRoot, selectedGlow, unavailableButton, lootButton, unlockButton, lockIcon, stackIcon;
    Ref<Text> unlockCost, skinName;
    Ref<UITweenController> shimmerTween, onClickTween;
    Color enoughSkinCurrencyColor = Color::FromBytes(63, 191, 111), notEnoughSkinCurrencyColor = Color::FromBytes(255, 149, 153);
    float selectedScaleFactor = 1, unselectedScaleFactor = 0.95f, selectedLockedScaleFactor = 0.8f, unselectedLockedScaleFactor = 0.75f;
    float minDelay = 2, maxDelay = 6; // seconds between two shimmers

private:
    void Reset();
    void OnNewSkinStackChanged(SkinStackType stackType);
    void UpdateSkinSelectState(SkinStackType stackType);
    void SetButtonState(ButtonState state);
    void ShowOfferPrice();
    void UpdateUnlockCostInSkinCurrency();
    void UpdateButtonScale();
    bool IsSkinVisualDefault() const;
    void ShowModel();
    Routine SpawnModel();
    Routine Shimmer();
    Routine TryReupdateUIForNewSkin();
    void ShowModal(ScreenInfo info);

    Ptr<WrestlerItem> wrestler;
    Ptr<SkinVisualData> skinVisual;
    Ptr<SkinData> skin; // none for the superstar's own look
    ButtonState _buttonState = ButtonState::Acquired;
    bool _isSelected = false;
    bool isPopulating = false;
    Action onSelectedCallback, onPurchasedCallback;
    Ptr<GachaEventData> getInLootEvent;
    Ptr<OffersData> getInStoreOffer;
    int skinImageLoadId = 0;
    float timeCounter = 0;
    RoutineHandle m_spawning, m_shimmering, m_announcing;
};
