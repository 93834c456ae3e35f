#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class SSPreviewActorGroupScript;
class SSPreviewData;

// Shows a superstar that can be won, filmed into a picture: on the home, and on the page of a loot event.
class SSPreviewController : public Component {
    COMPONENT(SSPreviewController, Component)
public:
    // The entries with the skin that comes with each, or none.
    struct SSPreviewList {
        void AddSSPreview(const Ptr<SSPreviewData>& entry, const Ptr<SkinData>& skin);
        void AddSSPreviewWithSkinInLoot(const Ptr<SSPreviewData>& entry);
        Ptr<SkinData> GetSkin(int index) const; // none past the end

        List<Ptr<SSPreviewData>> entries;
        List<Ptr<SkinData>> skins;
    };

    void InitWithSSID(std::string_view posterID, const Ptr<SkinData>& skin); // shows this one from now on
    void RefreshSS(bool runAsCoroutine);
    void UpdatePanelInfo(bool empty);
    // An external call shows the given superstar in place of the current entry; `loaded` runs when it stands there, or failed.
    void ProcessPreview3dModel(bool runAsCoroutine, const Ptr<WrestlerData>& wrestler = nullptr, const Ptr<SkinData>& skin = nullptr,
        bool isExternalCall = false, Callback<> loaded = nullptr);
    void PausePreview(bool paused);
    void OnClickJump();

    SSPreviewList preview_list;
    int current_index = 0;
    bool PreviewModelInProcess = false;
    bool mDoNotUpdatePreviewList = false;
    bool TutorialMode = false;
};
