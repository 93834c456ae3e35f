#pragma once
#include "core/Singleton.h"

class PostMatchController_r16;

// Stands in the battle's scene and makes the panel with its results when that is first needed.
class PostMatchPanelLoader : public Singleton<PostMatchPanelLoader> {
    COMPONENT(PostMatchPanelLoader, Singleton<PostMatchPanelLoader>)
public:
    // None outside the battle's scene.
    static Ref<PostMatchController_r16> GetController();
    static bool HasController() { return HasInstance() && Instance()->theController; }
    void DestroyController();

    Ref<PostMatchController_r16> theController;
    std::string templateName = "UI/All/UI_Battle_PostMatch_Main";
};
