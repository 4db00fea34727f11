#pragma once
// What game code stands on. Include this, and the headers of the rooms you use.

#include "engine/content/Assets.h"
#include "engine/content/Content.h"
#include "engine/core/Callback.h"
#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Lists.h"
#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Text.h"
#include "engine/routine/Routine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Entity.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneEvent.h"
#include "engine/scene/Scenes.h"

using namespace engine;  // the game uses the engine's names without a prefix
