#pragma once

#include "model/entities/base_entity.h"

namespace Shared::Messages::Entities {

namespace Templates {
struct CardPackTemplate;
struct ChestTemplate;
struct ConsumableTemplate;
}    // namespace Templates

/// What is used up rather than levelled.
struct IConsumable {
    virtual void Consume() = 0;
    virtual bool IsValid(const Ref<Templates::IEntityTemplate>& entityTemplate) const = 0;

protected:
    ~IConsumable() = default;
};

/// Lasts a number of games or until a moment; its template says which.
struct ConsumableItem : BaseParametrizedEntity, IConsumable {
    FIELDS((UseTypeRemain, int32_t))    // games left, or the Unix second at which it expires

    static Ref<BaseEntity> CreateNew(const Ref<Templates::ConsumableTemplate>& entityTemplate);
    Ref<Templates::IBaseParam> GetParams(const Ref<Templates::IEntityTemplate>& entityTemplate) const override;

    void Consume() override {}    // whoever counts the games lowers UseTypeRemain
    bool IsValid(const Ref<Templates::IEntityTemplate>& entityTemplate) const override;
};

/// A chest with its contents, drawn before the player opens it.
struct ChestItem : BaseEntity, IConsumable {
    FIELDS((Gold, uint32_t), (Silver, uint32_t), (Items, Map<Text, uint32_t>), (NewItems, List<Text>),
           (Consumed, bool))    // Items: how many of each template id; NewItems: those the player had none of

    static Ref<ChestItem> CreateNew(const Ref<Templates::ChestTemplate>& entityTemplate, uint32_t gold, uint32_t silver,
                                    Map<Text, uint32_t> items, List<Text> newItems);

    void Consume() override { Consumed = true; }
    bool IsValid(const Ref<Templates::IEntityTemplate>&) const override { return !Consumed; }
};

struct CardPack : BaseEntity {
    FIELDS((Items, Map<Text, uint32_t>), (NewItems, List<Text>), (Consumed, bool))

    static Ref<CardPack> CreateNew(const Ref<Templates::CardPackTemplate>& entityTemplate, Map<Text, uint32_t> items,
                                   List<Text> newItems);

    void Consume() { Consumed = true; }
    bool IsValid(const Ref<Templates::IEntityTemplate>&) const { return !Consumed; }
};

}    // namespace Shared::Messages::Entities
