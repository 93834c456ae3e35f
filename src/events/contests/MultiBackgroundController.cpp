#include "events/contests/MultiBackgroundController.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "ui/TemplateParts.h"

DESCRIBE(MultiBackgroundController) { FIELDS(lstBG, sectionBgParent) }

void MultiBackgroundController::InitBackground(const List<MultiBgData>& sections)
{
    for (size_t i = 0; i < lstBG.size(); ++i) {
        Switch(lstBG[i], i < sections.size());
        if (i >= sections.size()) continue;
        lstBG[i]->SetAnchoredPosition(sections[i].Pos);
        lstBG[i]->SetHeight(sections[i].BgHeight);
    }
}

void MultiBackgroundController::UpdateBackground(const RecyclingList& list)
{
    if (std::exchange(isInitSectionBg, true)) return;
    SceneObject& grounds = sectionBgParent->GetObject();
    grounds.SetParent(&list.GetContainer()->GetObject(), Keep::Local);
    sectionBgParent->SetAnchoredPosition({});
    grounds.SetAsFirstSibling();
}
