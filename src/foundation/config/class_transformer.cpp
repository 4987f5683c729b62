#include "foundation/config/class_transformer.h"

#include "engine/core/xml_attributes.h"
#include "foundation/logging/logger.h"

std::map<std::string, std::string> ClassTransformer::ClassToDictionary(const Engine::RecordTable& table,
                                                                       const void* record) {
    std::map<std::string, std::string> values;
    for (const Engine::Field& field : table.Fields())
        values[field.Key] = Engine::ValueToText(*field.Type, field.In(record)).OrEmpty();
    return values;
}

void ClassTransformer::DictionaryToClass(const Engine::RecordTable& table, void* record,
                                         const std::map<std::string, std::string>& info) {
    for (const auto& [name, text] : info) {
        const Engine::Field* field = table.FindField(name);
        if (!field) continue;
        try {
            Engine::ValueFromText(*field->Type, text, field->In(record));
        } catch (const std::exception& error) {
            Logger::Global().LogError(std::string(error.what()) + " " + name);
        }
    }
}
