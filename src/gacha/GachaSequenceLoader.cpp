/*
 * Ties the loader of the opening sequence to the scene FrontEndScene.
 */
#include "gacha/GachaSequenceLoader.h"

DESCRIBE(GachaSequenceLoader) { SCENE("FrontEndScene"); }
