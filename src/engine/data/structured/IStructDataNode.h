#pragma once

#include "foundation/archive/ISerializeX.h"

#include <QList>
#include <QPair>
#include <QString>

#include <memory>
#include <vector>

class CArchiveX;

// One place in the request or the reply of an outside service, and the form's variable that belongs to it. What the
// formats have in common is here; each class below reads its own record.
class IStructDataNode : public ISerializeX
{
    STORED_CLASS(IStructDataNode, ISerializeX)
public:
    enum StructType { Json = 0, Xml = 1, FormText = 2, Soap = 3, OtherXml = 4, File = 5, Nothing = 6, Bytes = 7 };
    enum ValueType { Single = 0, List = 1, Group = 2, Records = 3 };
    enum DataType { Text = 8 };
    using Entries = QList<QPair<QString, QString>>;
    using Nodes = std::vector<std::unique_ptr<IStructDataNode>>;

    const QString &getKey() const { return m_strName; } // a JSON member, an XML element or a form field
    // "#NAME" is the variable NAME. Where values are sent, other texts are values; where they arrive, they are names too.
    const QString &getVariable() const { return m_strVariable; }
    int getValueType() const { return m_valueType; }
    int getDataType() const { return m_dataType; }
    int getDataLength() const { return m_nDataLength; }
    const Nodes &getValue() const { return m_valueList; } // the nodes inside
    const Entries &getAttributes() const { return m_attributes; }
    const Entries &getConditionList() const { return m_conditionList; } // attributes that pick a repeated element

protected:
    template <class Node> void readValueList(CArchiveX &archive);

    QString m_strName;
    QString m_strVariable;
    int m_valueType = Single;
    int m_dataType = Text;
    int m_nDataLength = 0; // bytes; 0 or less: any
    Nodes m_valueList;
    Entries m_attributes;
    Entries m_conditionList;
};

class JsonDataNode : public IStructDataNode
{
public:
    void serialize(CArchiveX &archive) override;
};

class XmlDataNode : public IStructDataNode
{
public:
    void serialize(CArchiveX &archive) override;
};

class TextDataNode : public IStructDataNode
{
public:
    void serialize(CArchiveX &archive) override;
};

// A field of fixed width.
class ByteDataNode : public IStructDataNode
{
    STORED_CLASS(ByteDataNode, IStructDataNode)
public:
    void serialize(CArchiveX &archive) override;
};

// Pairs of typed values, each a name and what belongs to it.
IStructDataNode::Entries readStructDataEntries(CArchiveX &archive);
