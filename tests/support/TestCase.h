#pragma once

#include <QObject>

#include <functional>
#include <memory>

// Hands the test class of a program to the common main: `static const TestCase s_case = testCase<tst_Name>();`
struct TestCase
{
    explicit TestCase(std::function<std::unique_ptr<QObject>()> make);
};

template <class Test> TestCase testCase()
{
    return TestCase([] { return std::make_unique<Test>(); });
}
