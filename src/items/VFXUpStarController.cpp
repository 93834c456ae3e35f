#include "items/VFXUpStarController.h"

#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(VFXUpStarController) { FIELDS(label) }

void VFXUpStarController::SetRarityText(std::string_view text) { Write(label, text); }
