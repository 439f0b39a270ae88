#include "engine/data/structured/StructDataObject.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"

#include <QRegularExpression>

std::unique_ptr<IStructDataNode> StructDataObject::getStructDataNode(int structType)
{
    switch (structType) {
    case IStructDataNode::Json:
        return std::make_unique<JsonDataNode>();
    case IStructDataNode::Xml:
    case IStructDataNode::OtherXml:
    case IStructDataNode::File:
        return std::make_unique<XmlDataNode>();
    case IStructDataNode::FormText:
        return std::make_unique<TextDataNode>();
    case IStructDataNode::Bytes:
        return std::make_unique<ByteDataNode>();
    default:
        return nullptr;
    }
}

bool StructDataObject::serialize(CArchiveX &archive)
{
    m_strName = archive.toStringX();
    m_strRegNum = archive.toStringX();
    m_strServiceFunction = archive.toStringX();
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
        const QString name = archive.toStringX();
        m_requestDataList.append({name, archive.toStringX()});
        archive.toBoolean(); // of use to the designer's tool alone
    }
    for (Nodes *nodes : {&m_sendStructDataList, &m_receiveStructDataList}) {
        for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left) {
            const int structType = archive.toInt();
            std::unique_ptr<IStructDataNode> node = getStructDataNode(structType);
            if (!node) {
                VxLog::error(QStringLiteral("The service call %1 has data of the unknown type %2")
                                 .arg(m_strName)
                                 .arg(structType));
                return false;
            }
            node->serialize(archive);
            nodes->push_back(std::move(node));
        }
    }
    if (archive.getVersion("_StructDataObject") >= 2) {
        m_sendCookieList = readStructDataEntries(archive);
        m_receiveCookieList = readStructDataEntries(archive);
    }
    return true;
}

const ExtFuncEnvInfo &StructDataObject::service() const
{
    if (!m_service) {
        const auto setting = m_objDoc ? m_objDoc->appSetting() : nullptr;
        m_service = ExternalFunctionEnvironment(setting ? setting->appId() : "").getInfo(m_strRegNum);
    }
    return *m_service;
}

const IStructDataNode *StructDataObject::findReceiveStructDataNode(const QString &path) const
{
    static const QRegularExpression s_prefix("[^.:]+:");
    if (m_dataNodaDic.isEmpty())
        addPaths(m_receiveStructDataList, "");
    const IStructDataNode *node = m_dataNodaDic.value(path);
    if (node || service().receiveStructType != IStructDataNode::Soap)
        return node;
    return m_dataNodaDic.value(QString(path).remove(s_prefix)); // each SOAP server chooses its own prefixes
}

// The first node of a path counts, whatever its level.
void StructDataObject::addPaths(const Nodes &nodes, const QString &parentPath) const
{
    // The result of a SOAP method stands in an element of its own name.
    const bool isResult = &nodes == &m_receiveStructDataList && service().receiveStructType == IStructDataNode::Soap &&
                          service().requestType == ExtFuncEnvInfo::Post;
    for (const auto &node : nodes) {
        const QString key = isResult ? "Get" + node->getKey() + "Result" : node->getKey();
        const QString path = parentPath.isEmpty() ? key : parentPath + '.' + key;
        if (!m_dataNodaDic.contains(path))
            m_dataNodaDic.insert(path, node.get());
        addPaths(node->getValue(), path);
    }
}
