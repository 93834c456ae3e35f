#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class MissionInfo;
class MissionRewardInfo;
class MissionTileController;
class Text;
class UITweenController;

// The older missions as a list in which each can be given back for another one, and the bag that enough of them pay.
class MissionMainController : public UIScreen {
    COMPONENT(MissionMainController, UIScreen)
public:
    void Refresh();
    bool IsAnyTileWaitingForServerCallback() const;
    void ShowGrabBagInfo(bool autoClaim);
    // The bag for all missions of the day, to be looked into, and claimed once they are done. `words` say what it takes.
    static void OpenBag(const MissionRewardInfo& info, int needed, const std::string& words, bool autoClaim);
    static void ShowBagPicture(const MissionRewardInfo& info, const Ref<Text>& name, const Ref<Image>& picture); // off once it is claimed
    void OnClickClaimGrabBag() { ShowGrabBagInfo(false); }

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;
    void OnFocus() override;

    // Parts of the template
    Ref<Text> completionRewardText, rewardNameText;
    Ref<Image> rewardImage;
    Ref<SceneObject> progressGroup, missionTile, missionListGrid;
    List<Ref<SceneObject>> progressCheckmarks; // one for each mission that the bag needs
    Ref<UITweenController> showClaimTween, hideClaimTween;
    Ptr<AudioClip> CheckMarkSound;

private:
    void OnRewardUpdate(const Ptr<MissionRewardInfo>& info);
    void UpdateCompletionProgress(int count, bool hasBag);
    void UpdateMissionList(const List<Ptr<MissionInfo>>& missions);

    List<Ref<MissionTileController>> tileCtrls;
    std::optional<bool> m_wasFull; // as it was shown last: enough for a bag that is still there
};
