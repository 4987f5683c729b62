/*
 * Loads the elements below an XML root into a map, and saves maps, nested ones too, as such
 * elements. Saving parses the existing file for the sake of its root, swaps the children and
 * writes the whole document anew.
 */
#include "foundation/files/xml_manager.h"

#include <pugixml.hpp>
#include <sstream>

#include "engine/core/log.h"
#include "engine/platform/files.h"

namespace XMLManager {

namespace {

// Calls itself for nested values: a holding b with the text 1 gives <a><b>1</b></a>. Elements come
// out in the map's name order.
void Fill(pugi::xml_node into, const Values& values) {
    for (const auto& [name, value] : values) {
        pugi::xml_node child = into.append_child(name.c_str());
        if (const auto* text = std::get_if<std::string>(&value.Content))
            child.text().set(text->c_str());
        else
            Fill(child, std::get<Values>(value.Content));
    }
}

}    // namespace

std::optional<std::map<std::string, std::string>> LoadXMLData(const std::string& path) {
    const std::optional<std::string> text = path.empty() ? std::nullopt : Files::Read(path);
    pugi::xml_document document;
    // Text that does not parse ends like a file that cannot be read.
    if (!text || !document.load_buffer(text->data(), text->size())) {
        LogError("files", "Can't find file at path ", path);
        return std::nullopt;
    }
    std::map<std::string, std::string> values;
    // Skips nodes without a name or without text of their own. Of two elements with the same name,
    // the later one wins.
    for (const pugi::xml_node child : document.document_element().children())
        if (*child.name() && !child.text().empty()) values[child.name()] = child.text().get();
    return values;
}

bool SaveDataToXML(const std::string& path, const Values& data) {
    pugi::xml_document document;
    const std::optional<std::string> before = Files::Read(path);
    if (before) document.load_buffer(before->data(), before->size());
    pugi::xml_node root = document.document_element();
    // Removing only the children keeps the root's name and attributes.
    if (root)
        root.remove_children();
    else
        root = document.append_child("Root");
    Fill(root, data);

    std::ostringstream text;
    document.save(text, "  ");
    Files::Write(path, text.str());
    return true;
}

bool SaveDataToXML(const std::string& path, const std::map<std::string, std::string>& data) {
    Values values;
    for (const auto& [name, text] : data) values[name] = {text};
    return SaveDataToXML(path, values);
}

}    // namespace XMLManager
