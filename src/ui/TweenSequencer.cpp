#include "ui/TweenSequencer.h"

#include "ui/UITweenController.h"

DESCRIBE(TweenSequencer) { FIELDS(TweenSequence) }
