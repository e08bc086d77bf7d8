using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class ClientRpcModuleShould
{
    private readonly List<string> sent = [], reported = [];

    [Fact]
    public async Task BringRepliesAndReportFailuresByTheProceduresName()
    {
        var module = new StateModule((procedure, request) =>
        {
            sent.Add($"{procedure} {request}");
            return Task.FromResult(procedure == "GetState" ? """{"type":"collectable","id":"7"}""" : "<html>");
        }, (name, _, _) => reported.Add(name));

        Assert.Equal("7", (await module.Get("GetState"))?.id);
        await module.Change("""{"id":"8"}""");
        Assert.Empty(reported);

        await Assert.ThrowsAsync<JsonException>(() => module.Get("GetBrokenState"));
        Assert.Equal(["GetBrokenState_failed"], reported);
        Assert.Equal(["GetState {}", """ChangeState {"id":"8"}""", "GetBrokenState {}"], sent);
    }

    private sealed class StateModule(RpcRunner runRpc, RpcAnalyticsSink sendEvent) : ClientRpcModule(runRpc, sendEvent)
    {
        public Task<State?> Get(string procedure) => CallRpc<State>(procedure);
        public Task Change(string request) => CallRpc("ChangeState", request);
    }
}
