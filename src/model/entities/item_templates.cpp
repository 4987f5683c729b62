/*
 * Turns templates into items: each CreateEntity passes its own template to the CreateNew of the
 * matching item class. A caller that holds just a base reference thus gets the right kind of item
 * without a switch on Type. The bodies stand here, where the item classes are included, so the
 * header of the templates does not need them. The tables at the end list the records with their
 * bases and number the kinds of template.
 */
#include "model/entities/item_templates.h"

#include "model/entities/chest_templates.h"
#include "model/entities/consumables.h"
#include "model/entities/items.h"
#include "model/entities/offers.h"

namespace Shared::Messages::Entities::Templates {

Ref<BaseEntity> CharacterTemplate::CreateEntity() { return Character::CreateNew(Id, this); }
Ref<BaseEntity> ShoesTemplate::CreateEntity() { return ShoesItem::CreateNew(Id, this); }
Ref<BaseEntity> GlovesTemplate::CreateEntity() { return GlovesItem::CreateNew(Id, this); }
Ref<BaseEntity> GlassesTemplate::CreateEntity() { return GlassesItem::CreateNew(Id, this); }
Ref<BaseEntity> AccessoryTemplate::CreateEntity() { return AccessoryItem::CreateNew(Id, this); }
Ref<BaseEntity> WorkoutTemplate::CreateEntity() { return WorkoutItem::CreateNew(Id, this); }
Ref<BaseEntity> BallTemplate::CreateEntity() { return BallItem::CreateNew(Id, this); }
// Passes For separately because CardItem::CreateNew takes the template as an IEntityTemplate,
// which does not show that member.
Ref<BaseEntity> CardTemplate::CreateEntity() { return CardItem::CreateNew(Id, For, this); }
Ref<BaseEntity> GoldPackTemplate::CreateEntity() { return GoldPackItem::CreateNew(Id, this); }
Ref<BaseEntity> SilverPackTemplate::CreateEntity() { return SilverPackItem::CreateNew(Id, this); }
Ref<BaseEntity> ConsumableTemplate::CreateEntity() { return ConsumableItem::CreateNew(this); }
// No id is passed, since SpecialOfferItem::CreateNew reads it from the template.
Ref<BaseEntity> SpecialOfferItemTemplate::CreateEntity() { return SpecialOfferItem::CreateNew(this); }

}    // namespace Shared::Messages::Entities::Templates

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

using GearBase = UpgradeableEntityTemplate<EquipLevelUpgradeableParam>;
using BallBase = UpgradeableEntityTemplate<BallLevelParam>;
using ConsumableBase = ParametrizedEntityTemplate<EquipLevelParam>;

// The three aliases above give the class template instances plain names for this list; GearBase is
// the same type as GearTemplate in the header. Cards and packs are listed right under
// IEntityTemplate, although they derive from BaseEntityTemplate in between. The numbers in the
// UNION follow an order of their own, not that of EntityType, so one must not be converted to the
// other. BallTemplate, ConsumableTemplate and SpecialOfferItemTemplate are records without a
// number there.
RECORDS((IEntityTemplate), (IParametrizedEntityTemplate, IEntityTemplate),
        (IUpgradeableEntityTemplate, IParametrizedEntityTemplate), (GearBase, IUpgradeableEntityTemplate),
        (BallBase, IUpgradeableEntityTemplate), (ConsumableBase, IParametrizedEntityTemplate),
        (CharacterTemplate, GearBase), (ShoesTemplate, GearBase), (GlovesTemplate, GearBase),
        (GlassesTemplate, GearBase), (AccessoryTemplate, GearBase), (WorkoutTemplate, GearBase),
        (BallTemplate, BallBase), (CardTemplate, IEntityTemplate), (GoldPackTemplate, IEntityTemplate),
        (SilverPackTemplate, IEntityTemplate), (ConsumableTemplate, ConsumableBase), (ItemWithCount),
        (SpecialOfferItemTemplate, IEntityTemplate))
UNION(IEntityTemplate, (0, IEntityTemplate), (1, IParametrizedEntityTemplate), (2, IUpgradeableEntityTemplate),
      (3, AccessoryTemplate), (4, CharacterTemplate), (5, GlassesTemplate), (6, GlovesTemplate), (7, ShoesTemplate),
      (8, WorkoutTemplate), (9, CardTemplate), (10, ChestTemplate), (11, GoldPackTemplate), (12, SilverPackTemplate),
      (13, CardPackTemplate))
