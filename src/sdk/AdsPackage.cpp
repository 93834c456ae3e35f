#include "sdk/AdsPackage.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Post.h"

void AdsPackage::Init(bool debug, const std::string& configuration) { NOT_BUILT(); }
void AdsPackage::SetOnInitializationFinished(Callback<> done) { Post(std::move(done)); }
