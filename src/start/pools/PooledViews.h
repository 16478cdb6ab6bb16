#pragma once

// The classes of all pooled scene objects but the views of entities.
#include "items/ItemGO.h"
#include "tileentities/SignGO.h"
#include "ui/FlyingSpriteView.h"
#include "ui/blueprints/BlueprintBanner.h"
#include "ui/inventory/catalogue/CreativeItemViewerContainer.h"
#include "ui/inventory/craft/CraftSlots.h"
#include "ui/inventory/slots/ItemViewer.h"
#include "ui/inventory/slots/PooledItemViewers.h"
#include "ui/menu/language/LanguageBanner.h"
#include "ui/menu/skins/SkinBanner.h"
#include "ui/minigames/TeammateBanner.h"
#include "ui/shop/NewShopItemViewer.h"
#include "ui/trade/BargainViewer.h"
#include "world/processes/moving/MovingGO.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshColliderGO.h"
