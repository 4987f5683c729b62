#include "foundation/config/configuration_data.h"

#include "engine/core/xml_attributes.h"
#include "engine/platform/files.h"
#include "foundation/config/class_transformer.h"

ConfigurationData::ConfigurationData() {
    DebugMode = ::DebugMode::developer;
    DebugUIEnable = true;
    DefaultLoggingLevel = Logger::LoggingLevel::All;
    DefaultStackTraceLevel = Logger::StackTraceLevel::All;
    ServerAdress = "ws://127.0.0.1:7001/ws";
    UseVersiontoURLAddress = true;
    VersionToURLAdress = "https://127.0.0.1/version.json";
    Version = "0.0.0";
    for (Text* unused :
         {&DruskIosAppID, &DruskIosKey, &DruskIosSecret, &DruskAndroidAppID, &DruskAndroidKey, &DruskAndroidSecret})
        *unused = "-";
    CloudReporterAdress = "https://127.0.0.1/api/records/default.logs";
    IsTutorialOn = true;
}

Ref<ConfigurationData> ConfigurationData::LoadData(const std::string& pathWithFileName) {
    try {
        const std::optional<std::string> text = Files::Read(pathWithFileName);
        if (!text) throw Error("there is no such file");
        const Ref<ConfigurationData> data = Make<ConfigurationData>();
        Engine::FromXmlAttributes(*text, *data);
        return data;
    } catch (const std::exception& error) {
        Logger::Global().LogError("Can't load config at path " + pathWithFileName + "\n" + error.what());
        return nullptr;
    }
}

Ref<ConfigurationData> ConfigurationData::LoadFromText(const std::string& text) {
    try {
        const Ref<ConfigurationData> data = Make<ConfigurationData>();
        Engine::FromXmlAttributes(text, *data);
        return data;
    } catch (const std::exception& error) {
        // Without the text: it holds keys, and error lines leave the device.
        Logger::Global().LogError(std::string("Can't load config from text ERROR: ") + error.what());
        return nullptr;
    }
}

bool ConfigurationData::SaveData(const std::string& path, const ConfigurationData& data) {
    try {
        Files::Write(path, Engine::ToXmlAttributes(data));
        return true;
    } catch (const std::exception&) {
        Logger::Global().LogError("Can't save config at path  " + path);
        return false;
    }
}

std::map<std::string, std::string> ConfigurationData::ToDictionary(const ConfigurationData& data) {
    return ClassTransformer::ClassToDictionary(data);
}
void ConfigurationData::ApplyDictionary(const std::map<std::string, std::string>& values, ConfigurationData& data) {
    ClassTransformer::DictionaryToClass(data, values);
}

RECORDS((ConfigurationData))
