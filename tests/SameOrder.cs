using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(Town.Tests.SameOrder))]
[assembly: TestCaseOrderer(typeof(Town.Tests.SameOrder))]

namespace Town.Tests;

/// <summary>Runs the tests in the order of their names: by itself, xunit has another order in each checkout. Any seed but 1 shuffles
/// them.</summary>
public sealed class SameOrder : ITestCollectionOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections) where T : ITestCollection =>
        Order(testCollections, static classes => classes.TestCollectionDisplayName);

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> testCases) where T : ITestCase =>
        Order(testCases, static test => test.TestCaseDisplayName);

    static T[] Order<T>(IReadOnlyCollection<T> all, Func<T, string> name)
    {
        T[] order = [.. all.OrderBy(name, StringComparer.Ordinal)];
        if (Randomizer.Seed != 1) new Random(Randomizer.Seed).Shuffle(order);
        return order;
    }
}
