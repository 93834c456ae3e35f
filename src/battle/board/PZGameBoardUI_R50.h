#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class PZGameGridCellUI_R50;

// The board of gems as it is shown.
class PZGameBoardUI_R50 : public Singleton<PZGameBoardUI_R50> {
    COMPONENT(PZGameBoardUI_R50, Singleton<PZGameBoardUI_R50>)
public:
    List<Ref<PZGameGridCellUI_R50>> gridCells;
    bool isProcessingCountdownGem = false;
};
