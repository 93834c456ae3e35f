#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ClassTierInfoController;
class FigurePicture;
class Graphic;
class Image;
class SSPreviewData;
class Text;
class UITweenController;

// Shows a superstar that can be won, with his name and what speaks for him: on the page of a loot event, which says whom, or the
// rows of the preview table that count now.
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
    void RefreshSS();
    void UpdatePanelInfo(bool empty);
    // An external call shows the given superstar in place of the current entry, at once. `loaded` runs when he stands there, or when
    // there is nobody to show.
    void ProcessPreview3dModel(const Ptr<WrestlerData>& wrestler = nullptr, const Ptr<SkinData>& skin = nullptr,
        bool isExternalCall = false, Callback<> loaded = nullptr);
    void UpdatePreviewList();
    void PausePreview(bool flag); // he stands still
    void OnClickJump();

    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnFrame() override;

    SSPreviewList preview_list;
    int current_index = 0;
    bool PreviewModelInProcess = false;
    bool mDoNotUpdatePreviewList = false;
    bool TutorialMode = false;

    Ref<FigurePicture> figure;
    Ref<UITweenController> enter_controller, exit_controller, ShowSkinIncludedTween, HideSkinIncludedTween;
    List<Ref<Text>> salesTexts;
    Ref<Text> ss_name, ss_nickname, ss_talent, txtNewRarityStar, ButtonLabel;
    Ref<SceneObject> salesBox, objSSStar, classTierTemplate, JumpButton; // the box only with a first sales text
    Ref<Transform> classTierParent;
    Ref<Image> newRarityStar, SkinIcon;
    List<Ref<Graphic>> ss_class_colored_sprites;

private:
    Ptr<SSPreviewData> Current() const;
    Routine Change(Ptr<WrestlerItem> next, bool atOnce, Callback<> loaded);

    Ref<ClassTierInfoController> m_classTier;
    bool m_isReady = false; // the tables are there
    RoutineHandle m_changing;
};
