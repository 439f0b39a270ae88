#include "engine/data/structured/ExternalFunctionEnvironment.h"

#include "engine/app/AppManager.h"
#include "engine/data/structured/XmlDocument.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/TextEncoding.h"
#include "foundation/values/Kiss.h"

#include <QFile>

QString ExtFuncEnvInfo::getServiceUrl() const
{
    if (address.isEmpty())
        return "";
    switch (protocol) {
    case Http:
        return "http://" + address;
    case Https:
        return "https://" + address;
    case WholeAddress:
        return address;
    default:
        return "";
    }
}

ExternalFunctionEnvironment::ExternalFunctionEnvironment(const QString &appId)
{
    const QString path = AppManager::getExternalFunctionEnvironmentFilePath(appId);
    QFile file(path);
    if (path.isEmpty() || !file.exists()) {
        VxLog::info("ExternalFunctionEnvironment not exist - " + path);
        return;
    }
    const QString text =
        file.open(QIODevice::ReadOnly) ? TextEncoding::decode(file.readAll(), TextEncoding::Utf8) : QString();
    if (text.isNull()) {
        VxLog::error("ExternalFunctionEnvironment read file error: " +
                     (file.error() ? file.errorString() : "no UTF-8 text"));
        return;
    }
    const auto document = XmlDocument::parse(text);
    if (!document)
        return;
    for (const XmlNode &entry : document->find("//ExternalFunctionEnvironment"))
        if (const XmlNode number = entry.firstChild("RegNumber"))
            m_extFuncEnvDic[number.text()] = readInfo(entry);
}

ExtFuncEnvInfo ExternalFunctionEnvironment::readInfo(const XmlNode &entry)
{
    ExtFuncEnvInfo info;
    const auto readText = [&](const char *name, QString &value) {
        if (const XmlNode node = entry.firstChild(name))
            value = node.text();
    };
    const auto readNumber = [&](const char *name, int &value) {
        if (const XmlNode node = entry.firstChild(name))
            value = Kiss::toInt32(node.text());
    };
    readText("Address", info.address);
    readNumber("STransmitService", info.protocol);
    readNumber("SServiceType", info.serviceType);
    readNumber("SSendStructType", info.sendStructType);
    readNumber("SReceiveStructType", info.receiveStructType);
    readText("ContentType", info.contentType);
    readNumber("SRequestType", info.requestType);
    info.openAPI = entry.firstChild("OpenAPI").text() == "true";
    info.encodingHTML = entry.firstChild("EncodingHTML").text() == "true";
    readText("EncodingString", info.encodingString);
    readText("Authorization", info.authorization);
    for (const XmlNode &item : entry.firstChild("Headers").elements("HeaderItem")) {
        const QString name = item.firstChild("Name").text();
        const XmlNode value = item.firstChild("Value");
        if (name.isEmpty() || !value)
            continue;
        info.headerItems.removeIf([&](const auto &header) { return header.first == name; });
        info.headerItems.append({name, value.text()});
    }
    return info;
}
