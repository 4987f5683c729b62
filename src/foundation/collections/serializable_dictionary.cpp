#include "foundation/collections/serializable_dictionary.h"

#include <pugixml.hpp>
#include <sstream>

namespace {

void Add(pugi::xml_node item, const char* name, const Text& text) {
    pugi::xml_node part = item.append_child(name);
    if (text.Has())
        part.append_child(pugi::node_pcdata).set_value(text->c_str());
    else
        part.append_attribute("absent").set_value(true);
}

Text Read(pugi::xml_node item, const char* name) {
    const pugi::xml_node part = item.child(name);
    if (!part) throw Error(std::string("XML: an item has no ") + name);
    return part.attribute("absent").as_bool() ? Text() : Text(part.text().get());
}

}    // namespace

std::string WriteDictionaryXml(const DictionaryItems& items) {
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("dictionary");
    for (const auto& [key, value] : items) {
        pugi::xml_node item = root.append_child("item");
        Add(item, "key", key);
        Add(item, "value", value);
    }
    std::ostringstream out;
    document.save(out, "  ", pugi::format_indent | pugi::format_no_declaration);
    return out.str();
}

DictionaryItems ReadDictionaryXml(std::string_view xml) {
    pugi::xml_document document;
    const auto result =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) throw Error(std::string("XML: ") + result.description());
    const pugi::xml_node root = document.document_element();
    if (std::string_view(root.name()) != "dictionary") throw Error("XML: a dictionary is expected");

    DictionaryItems items;
    for (const pugi::xml_node item : root.children("item")) items.emplace_back(Read(item, "key"), Read(item, "value"));
    return items;
}
