/*
 * Shows a prompt and a tip when the player comes to a shop in the field. Accepting the prompt
 * calls OpenShop, which starts a ShopEvent.
 */
#include "game/field/shop/ShopEventObject.h"

#include "game/field/events/EventManager.h"
#include "game/field/scene/FieldTips.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/shop/ShopEvent.h"
#include "game/ui/TipsType.h"

namespace solvane {

void ShopEventObject::OnPlayerEnter() {
    prompt->Offer({.icon_addresable_name = "UI/Suggest/ShopIcon",
                   .text_table_name = "FieldSystem",
                   .text_key = "SHOP",
                   .offset = {0, 2, 0},
                   .action = HudButtons::FieldActionType::SHOP,
                   .stays = true},
                  {this, &ShopEventObject::OpenShop}, "shop");
    ShowFieldTips(TipsType::FieldShop);
}

void ShopEventObject::OpenShop() {
    ShopEventData data("shop");
    // ShopEvent::Run passes this id on to the menu as shop_type_id.
    data.shop_id = field_object_parameter->id;
    EventManager::instance()->CreateEvent<ShopEvent>(std::move(data));
}

}
