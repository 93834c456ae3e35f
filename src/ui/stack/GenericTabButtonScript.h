#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class BossTabBadgeScript;
class Image;
class Sprite;
class UITabManager;
class UITweenController;
class ZQXText;

// The button of a tab, with its counter, badges and lock.
class GenericTabButtonScript : public Component {
    COMPONENT(GenericTabButtonScript, Component)
public:
    // "null" as text before or behind the name keeps the last one.
    void PopulateTabButton(const std::string& buttonName, bool selected, int tabIndex, int fontSize, int stackCount,
        const std::string& prependText, const std::string& appendText, bool isActive, bool isLocked);
    void ChangeButtonText(const std::string& text, const std::string& prependText = "null", const std::string& appendText = "null");
    void UpdateStackCount(int newCount, bool showNumber);
    void SetStackState_R51(bool active);
    void SetTextColor(bool isEnable); // if the button does so at all
    void SetEnableButton(bool isEnable);
    void Colorize(const Color& bgColor, const Color& glowColor);
    void AddClickListener(const Ref<UITabManager>& manager);
    void OnClickTabButton();
    void ShowLockToast(const std::string& key);
    void ShowLockedInfo(const std::string& text);
    void SetLockTabButton(const std::string& text);
    void SetActiveNewBadge(bool active);
    void SetBossBadge(const std::string& text, int colorEnum);
    void SetVisuallyButton(const Ptr<Sprite>& activeSprite, const Ptr<Sprite>& inactiveSprite);
    void ResetLableAnchoredPosition();
    void DisplayMomentPosterVFX(bool display);
    void RefreshTorvoQuestBadgesUI();
    bool isLocked() const { return _isLocked; }
    void SetLocked(bool locked);

    void OnCreated() override;
    void OnEnabled() override;

    Ref<ZQXText> Val_ButtonName, Val_StackCount;
    Ref<SceneObject> StackRoot;
    Ref<UITweenController> SelectTween, DeselectTween, ResetTween;
    Ref<UITabManager> tabManager;
    List<Ref<Image>> colorizeBGImages, colorizeGlowImages;
    Ref<SceneObject> objUnlock, objLocked, objSearch;
    Ref<ZQXText> txtUnlockTeam, txtUnlockCount, txtLockedTeam;
    Ref<SceneObject> mNewBadge, lockedUI;
    Ref<ZQXText> lockText;
    List<Ref<SceneObject>> feudBadgeRoots;
    int tabIndex = 0;
    bool isSelected = false;
    std::string prependText, appendText;
    bool isEnable = true;
    Callback<int> onTappedLockedTab; // in place of switching
    TorvoBadgeData mTorvoQuestBadge;
    Ref<SceneObject> m_StackRoot_R51;
    Ref<BossTabBadgeScript> bossTabBadgeScript;
    Ref<Transform> vfxMomentPosterParent;
    bool isTextColorModify = false;
    Color enableColor, disableColor = Color::FromBytes(255, 255, 255, 100);
    Ref<Image> activeImg, deactiveImg;
    List<Ref<SceneObject>> hideUnusedObject;

private:
    void ColourText(bool isEnable);

    bool _isLocked = false;
    Vector2 cacheLabelAnchoredPosition, cacheOffsetMin, cacheOffsetMax; // the label as created
};
