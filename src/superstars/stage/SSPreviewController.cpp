#include "superstars/stage/SSPreviewController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SSPreviewData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(SSPreviewController) { BUTTONS(OnClickJump) }

void SSPreviewController::SSPreviewList::AddSSPreview(const Ptr<SSPreviewData>& entry, const Ptr<SkinData>& skin)
{
    entries.Add(entry);
    skins.Add(skin);
}

void SSPreviewController::SSPreviewList::AddSSPreviewWithSkinInLoot(const Ptr<SSPreviewData>& entry)
{
    NOT_BUILT();
    AddSSPreview(entry, nullptr);
}

Ptr<SkinData> SSPreviewController::SSPreviewList::GetSkin(int index) const
{
    return index >= 0 && index < skins.Count() ? skins[size_t(index)] : nullptr;
}

void SSPreviewController::InitWithSSID(std::string_view, const Ptr<SkinData>&) { NOT_BUILT(); }
void SSPreviewController::RefreshSS(bool) { NOT_BUILT(); }
void SSPreviewController::UpdatePanelInfo(bool) { NOT_BUILT(); }

void SSPreviewController::ProcessPreview3dModel(bool, const Ptr<WrestlerData>&, const Ptr<SkinData>&, bool, Callback<> loaded)
{
    NOT_BUILT();
    loaded();
}

void SSPreviewController::PausePreview(bool) { NOT_BUILT(); }
void SSPreviewController::OnClickJump() { NOT_BUILT(); }
