#pragma once

#include "engine/data/structured/ExternalFunctionEnvironment.h"
#include "engine/data/structured/IStructDataNode.h"

#include <optional>

class VudirERer;

// A call of an outside service, as the form's designer described it: what is sent, and where the reply goes.
class StructDataObject
{
public:
    using Entries = IStructDataNode::Entries;
    using Nodes = IStructDataNode::Nodes;

    [[nodiscard]] bool serialize(CArchiveX &archive); // false: what follows in the archive cannot be read
    static std::unique_ptr<IStructDataNode> getStructDataNode(int structType); // nullptr: no node has that format
    void setDocument(VudirERer *document) { m_objDoc = document; }

    const QString &name() const { return m_strName; }
    const QString &regNum() const { return m_strRegNum; }
    const QString &serviceFunction() const { return m_strServiceFunction; } // part of the address, or a method's name
    const Entries &requestDataList() const { return m_requestDataList; }    // the parameters
    const Nodes &sendStructDataList() const { return m_sendStructDataList; }
    const Nodes &receiveStructDataList() const { return m_receiveStructDataList; }
    const Entries &sendCookieList() const { return m_sendCookieList; }
    const Entries &receiveCookieList() const { return m_receiveCookieList; } // cookie, and the variable that takes it

    const ExtFuncEnvInfo &service() const; // how it is called, from the app's package
    // The node for a place in the reply: the keys from the top down to it, joined by ".". nullptr: none.
    const IStructDataNode *findReceiveStructDataNode(const QString &path) const;

private:
    void addPaths(const Nodes &nodes, const QString &parentPath) const;

    VudirERer *m_objDoc = nullptr;
    QString m_strName;
    QString m_strRegNum;
    QString m_strServiceFunction;
    Entries m_requestDataList;
    Nodes m_sendStructDataList;
    Nodes m_receiveStructDataList;
    Entries m_sendCookieList;
    Entries m_receiveCookieList;
    mutable std::optional<ExtFuncEnvInfo> m_service;               // once it was asked for
    mutable QHash<QString, const IStructDataNode *> m_dataNodaDic; // nodes by path, once they were asked for
};
