/*
 * Makes new items by copying values out of their templates. FromTemplate fills what most kinds
 * share, and NewUpgradeable builds on it and adds the starting level for balls, gear and the
 * character. Packs call FromTemplate directly and add their amount, while cards set their few
 * members by hand. An item keeps the id of its template but no reference to it, so whoever needs
 * the level rows later must bring the template along.
 */
#include "model/entities/items.h"

#include "model/entities/item_templates.h"

namespace Shared::Messages::Entities {

using namespace Templates;

namespace {

// The id is the one passed in, not entity.Id. Type comes from the template as well, so it is the
// caller who must pair the item class with the right template: shoes passed to
// AccessoryItem::CreateNew would give an AccessoryItem whose Type is Shoes.
template <class Item>
Ref<Item> FromTemplate(const Text& templateId, const IEntityTemplate& entity) {
    auto item = Make<Item>();
    item->TemplateId = templateId;
    item->Icon = entity.Icon;
    item->SortOrder = entity.SortOrder;
    item->Type = entity.Type;
    return item;
}

template <class Item>
Ref<Item> NewUpgradeable(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    // StartLevel belongs to the upgradeable interface, hence the cast. The result is used without
    // a check, so the template must be of that kind.
    const auto upgradeable = TemplateAs<IUpgradeableEntityTemplate>(entity);
    auto item = FromTemplate<Item>(templateId, *upgradeable);
    // The template decides the first level; it need not be 1.
    item->Level = upgradeable->StartLevel;
    return item;
}

}    // namespace

Ref<BaseEntity> BallItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    auto ball = NewUpgradeable<BallItem>(templateId, entity);
    // Has to come after NewUpgradeable, which copies the template's own order into the item.
    ball->SortOrder = 0;    // balls are sorted by their category and level
    return ball;
}

Ref<BallLevelParam> BallItem::GetMaxParams(const Ref<BallTemplate>& entityTemplate) const {
    // Reads the row of the template's highest level, whatever level this ball has: at level 2 of
    // 10 it still gives row 10. The row arrives as a base type and is cast to reach the ball's own
    // stats.
    return entityTemplate->GetLevelParam(entityTemplate->GetMaxLevel()).As<BallLevelParam>();
}

// Takes and returns the exact types, unlike the gear below, so a caller can use the Character
// without a cast.
Ref<Character> Character::CreateNew(const Text& templateId, const Ref<CharacterTemplate>& entity) {
    return NewUpgradeable<Character>(templateId, entity);
}
Ref<BaseEntity> AccessoryItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    return NewUpgradeable<AccessoryItem>(templateId, entity);
}
Ref<BaseEntity> GlassesItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    return NewUpgradeable<GlassesItem>(templateId, entity);
}
Ref<BaseEntity> GlovesItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    return NewUpgradeable<GlovesItem>(templateId, entity);
}
Ref<BaseEntity> ShoesItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    return NewUpgradeable<ShoesItem>(templateId, entity);
}
Ref<BaseEntity> WorkoutItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    return NewUpgradeable<WorkoutItem>(templateId, entity);
}

// FromTemplate is not used here because it would fill Type and SortOrder.
Ref<BaseEntity> CardItem::CreateNew(const Text& templateId, const Text& forItem, const Ref<IEntityTemplate>& entity) {
    auto card = Make<CardItem>();    // the server leaves type and order of cards unset as well
    card->TemplateId = templateId;
    card->Icon = entity->Icon;
    card->CardForItem = forItem;
    return card;
}

Ref<BaseEntity> GoldPackItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    // The cast gives access to GoldAmount, which the base template lacks.
    const auto pack = TemplateAs<GoldPackTemplate>(entity);
    auto item = FromTemplate<GoldPackItem>(templateId, *pack);
    item->GoldAmount = pack->GoldAmount;
    return item;
}

Ref<BaseEntity> SilverPackItem::CreateNew(const Text& templateId, const Ref<IEntityTemplate>& entity) {
    const auto pack = TemplateAs<SilverPackTemplate>(entity);
    auto item = FromTemplate<SilverPackItem>(templateId, *pack);
    // The amount is fixed at this moment; the item does not look it up again.
    item->SilverAmount = pack->SilverAmount;
    return item;
}

}    // namespace Shared::Messages::Entities

using namespace Shared::Messages::Entities;

// WorkoutItem is listed under UpgradeableInventoryItem, as in its declaration, while the other
// upgradeable items stand right under BaseUpgradeableEntity.
RECORDS((BallItem, BaseUpgradeableEntity), (Character, BaseUpgradeableEntity), (AccessoryItem, BaseUpgradeableEntity),
        (GlassesItem, BaseUpgradeableEntity), (GlovesItem, BaseUpgradeableEntity), (ShoesItem, BaseUpgradeableEntity),
        (UpgradeableInventoryItem, BaseUpgradeableEntity), (WorkoutItem, UpgradeableInventoryItem),
        (CardItem, BaseEntity), (GoldPackItem, BaseEntity), (SilverPackItem, BaseEntity))
