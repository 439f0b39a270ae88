#pragma once

#include "samples/writer/Archive.h"

namespace sample {

using Entries = QList<QPair<QString, QString>>;

// A place in the body of a request or reply.
struct DataNode
{
    enum Format { Json, Xml, Text, Bytes = 7 };
    enum ValueType { Single, List, Group, Records };

    Format format = Json;
    QString name;
    QString variable; // "#NAME": the widget or script variable NAME
    ValueType valueType = Single;
    int dataType = 0;
    QList<DataNode> children; // of the same format
    Entries attributes;       // XML
    Entries conditions;       // XML, lists only
    QString tag;
    int length = 0; // bytes

    void write(Archive &archive) const;
};

// A call of an outside service. Address and formats stand in the app's service settings under the registration number.
struct ServiceCall
{
    QString name;
    QString regNum;
    QString function;
    Entries parameters;
    QList<DataNode> send;
    QList<DataNode> receive;
    Entries sendCookies;
    Entries receiveCookies;

    void write(Archive &archive) const;
};

} // namespace sample
